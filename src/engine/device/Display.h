// The window, or the screen in memory that stands for it: the same picture on both.
//
//   Display::Open({.width = 1334, .height = 750, .title = "Marchland"});
//   while (...) { FrameLoop::Step(Display::WaitForFrame()); Display::Present(); }
#pragma once

#include <memory>
#include <string>

struct TexturePage;

struct DisplayOptions {
  int width = 1334, height = 750;  // in points of the desktop; a phone takes its whole screen
  std::string title;
  bool isHeadless = false;
  bool isHidden = false;
  bool isResizable = true;
  bool isAccelerated = true;  // otherwise the processor draws, also where there is a graphics driver
};

class Display {
 public:
  // Falls back to the headless screen, with one log line, when no window can be opened.
  static void Open(const DisplayOptions& options);
  static void Close();
  static bool IsHeadless();

  // Of the screen, in pixels.
  static int Width();
  static int Height();
  static float Density();  // pixels an inch
  static float Scale();    // pixels in one point of the desktop; 2 on many fine screens
  // For a headless screen, or a window on a desktop. Windows tell their new size by an event.
  static void Resize(int width, int height);
  static void FitWindow();  // after the window has changed its size

  static void SetFrameRate(int framesPerSecond);  // 30 or 60
  static int FrameRate();
  // Waits until the next frame is due and returns the seconds since the last one. Headless it returns at
  // once, with exactly the length of a frame.
  static float WaitForFrame();
  static void SetNeverSleep(bool staysAwake);

  // Shows what the canvas has drawn.
  static void Present();

  static const std::shared_ptr<TexturePage>& Screen();  // for the canvas
};
