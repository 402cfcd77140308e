#pragma once
#include "engine/Component.h"
class BuildingTips : public Component { COMPONENT(BuildingTips, Component) public: void GetResourceOrArmy() {} };
