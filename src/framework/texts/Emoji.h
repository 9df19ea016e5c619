#pragma once

#include <span>
#include <string>
#include <string_view>

namespace framework::Emoji {

struct Code {
  std::string_view code;   // "(rocket)"
  std::string_view emoji;  // as this platform's fonts have it
};

// Turns codes that translators write into emoji, and back.
std::string Process(std::string text);
std::string UnProcess(std::string text);

std::string GetAllEmoji();  // all codes, for a look at them on a device

std::span<const Code> GetEmojiCodes();  // of the platform that the game runs on
std::span<const Code> GetAndroidEmojiCodes();
std::span<const Code> GetAppleEmojiCodes();
std::span<const Code> GetGenericEmojiCodes();

}  // namespace framework::Emoji
