#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/Geometry.h"

namespace engine {
class Camera;
class Texture;
}  // namespace engine

// Pictures of what a camera sees: of a part of the screen in pixels from its lower left corner, and in
// another size if one is given.
namespace framework::ScreenshotMaker {

std::shared_ptr<engine::Texture> CreateScreenCaptureTexture(const engine::Camera& screenshotCamera,
                                                            std::optional<engine::Rect> captureRect = {},
                                                            int screenshotW = 0, int screenshotH = 0);
std::string ScreenCapture(const engine::Camera& screenshotCamera,
                          std::optional<engine::Rect> captureRect = {}, int screenshotW = 0,
                          int screenshotH = 0);  // as PNG
bool SaveScreenToFile(const engine::Camera& screenshotCamera, const std::string& filePath,
                      std::optional<engine::Rect> captureRect = {}, int screenshotW = 0, int screenshotH = 0);

}  // namespace framework::ScreenshotMaker
