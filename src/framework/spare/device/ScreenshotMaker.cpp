/*
 * Draws a camera's whole screen at a scale that gives the wanted area its wanted size, then cuts
 * that area out. ScreenCapture encodes the cut as PNG, and SaveScreenToFile writes it to a file
 * and turns exceptions into false.
 */
#include "ScreenshotMaker.h"

#include <fstream>

#include "engine/World.h"
#include "engine/picture/Camera.h"
#include "engine/picture/ScreenCapture.h"
#include "framework/values/Errors.h"

namespace framework {

using engine::Camera;
using engine::Rect;
using engine::Texture;
using engine::Vector2;

// The scale adds one pixel, so that rounding leaves no gap at the edge.
static float ScaleTo(int wanted, float size) { return wanted < 1 ? 1 : float(wanted + 1) / size; }

std::shared_ptr<Texture> ScreenshotMaker::CreateScreenCaptureTexture(const Camera& screenshotCamera,
                                                                     std::optional<Rect> captureRect,
                                                                     int screenshotW, int screenshotH) {
  const Vector2 screen = screenshotCamera.GetWorld().screen;
  const Rect& viewport = screenshotCamera.viewport;
  // The viewport is in fractions of the screen: 0 to 0.5 of 800 pixels gives 0 to 400.
  const Rect area = captureRect.value_or(Rect{viewport.min * screen, viewport.max * screen});
  const Vector2 size = area.max - area.min;
  // For a 400x300 area of an 800x600 screen wanted at 200x150, the scales are 201/400 and 151/300,
  // so the whole picture is drawn at 402x302.
  const Vector2 scale{ScaleTo(screenshotW, size.x), ScaleTo(screenshotH, size.y)};
  const Vector2 whole = screen * scale;
  const auto picture =
      engine::DrawCamera(screenshotCamera, int(std::nearbyint(whole.x)), int(std::nearbyint(whole.y)));
  // A size below 1 keeps the area's own, in whole pixels, for that side alone.
  const int width = screenshotW < 1 ? int(size.x) : screenshotW;
  const int height = screenshotH < 1 ? int(size.y) : screenshotH;
  const int x = int(area.min.x * scale.x), y = int(area.min.y * scale.y);
  // The area's y counts from the lower edge and is turned round here: with a picture 302 high, y 0
  // and height 150, the cut starts at 152.
  return picture->Cut(x, picture->Height() - y - height, width, height);
}

std::string ScreenshotMaker::ScreenCapture(const Camera& screenshotCamera, std::optional<Rect> captureRect,
                                           int screenshotW, int screenshotH) {
  return CreateScreenCaptureTexture(screenshotCamera, captureRect, screenshotW, screenshotH)->ToPng();
}

bool ScreenshotMaker::SaveScreenToFile(const Camera& screenshotCamera, const std::string& filePath,
                                       std::optional<Rect> captureRect, int screenshotW, int screenshotH) {
  try {
    const std::string png = ScreenCapture(screenshotCamera, captureRect, screenshotW, screenshotH);
    std::ofstream file(filePath, std::ios::binary);
    // The flush brings a failed write to light here, as the destructor would not report it. A file
    // that didn't open fails the same test.
    if (!file.write(png.data(), std::streamsize(png.size())).flush())
      throw Error("Screenshot can't be written: " + filePath);
    return true;
  } catch (const std::exception&) {
    screenshotCamera.GetWorld().ReportError();
    return false;
  }
}

}  // namespace framework
