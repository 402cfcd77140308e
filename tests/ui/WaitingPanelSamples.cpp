// The panels that stand while the connection waits for something.
#include "tests/ui/PanelSamples.h"

const PanelSample waiting[]{{UIConst::waitingPanel, PanelSample::kAbsent},
                            {UIConst::UIRecieveWaitPanel, PanelSample::kAbsent}};
