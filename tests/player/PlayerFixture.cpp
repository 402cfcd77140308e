#include "tests/player/PlayerFixture.h"

REGISTER_COMPONENT(OpenedPanel)
