#pragma once

#include <string>

// How long something lasts, where there is little room: 3D 7H, and below a day 05:13:22.
std::string TimeLeft(int seconds);
