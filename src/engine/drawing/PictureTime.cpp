/*
 * Adds up the time spent on pictures in the current frame and tells whether another may begin; one
 * that has begun is never cut short.
 */
#include "engine/drawing/PictureTime.h"

#include <chrono>

#include "engine/scene/Time.h"

namespace {

double limit = -1, used = 0;
int frame = -1;  // that the used time belongs to
int depth = 0;   // pictures within pictures

double Now() {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}  // namespace

void PictureTime::Limit(float seconds) {
  limit = seconds;
}

bool PictureTime::IsLimited() {
  return limit >= 0;
}

bool PictureTime::IsLeft() {
  return limit < 0 || depth > 0 || frame != Time::FrameNumber() || used < limit;
}

PictureTime::Making::Making() {
  // Only the outermost picture is timed, as its time includes those within.
  if (depth++ > 0) return;
  if (frame != Time::FrameNumber()) used = 0;
  frame = Time::FrameNumber();
  start = Now();
}

PictureTime::Making::~Making() {
  if (--depth == 0) used += Now() - start;
}
