/*
 * Swaps short codes in texts, such as "(rocket)", for emoji characters and back. Both directions
 * fetch the table of the running platform at each call and walk it from front to back, finishing
 * one pair before the next begins. The Apple table is a copy of the Android one with two emoji
 * overwritten at compile time. On a desktop the table is empty, so texts pass through unchanged.
 */
#include "Emoji.h"

#include <algorithm>
#include <array>

#include "engine/platform/Device.h"

namespace framework {

// Codes are replaced in this order.
static constexpr std::array<Emoji::Code, 47> androidCodes{{
    {":)", "\U0001F603"},
    {":-)", "\U0001F603"},
    {"(highfive)", "\u270B"},
    {"(snowflake)", "\u2744"},
    {"(rocket)", "\U0001F680"},
    {"(triangular_flag_on_post)", "\U0001F6A9"},
    {"(regional_symbol_d+e)", "\U0001F1E9\U0001F1EA"},
    {"(regional_symbol_f+r)", "\U0001F1EB\U0001F1F7"},
    {"(regional_symbol_g+b)", "\U0001F1EC\U0001F1E7"},
    {"(regional_symbol_e+s)", "\U0001F1EA\U0001F1F8"},
    {"(regional_symbol_i+t)", "\U0001F1EE\U0001F1F9"},
    {"(regional_symbol_r+u)", "\U0001F1F7\U0001F1FA"},
    {"(regional_symbol_u+s)", "\U0001F1FA\U0001F1F8"},
    {"(black_sun)", "\u2600"},
    {"(cloud)", "\u2601"},
    {"(anchor)", "\u2693"},
    {"(glowing_star)", "\U0001F31F"},
    {"(chestnut)", "\U0001F330"},
    {"(jack-o-lantern)", "\U0001F383"},
    {"(christmas_tree)", "\U0001F384"},
    {"(father_christmas)", "\U0001F385"},
    {"(party_popper)", "\U0001F389"},
    {"(circus_tent)", "\U0001F3AA"},
    {"(fish)", "\U0001F41F"},
    {"(tropical_fish)", "\U0001F420"},
    {"(blowfish)", "\U0001F421"},
    {"(turtle)", "\U0001F422"},
    {"(penguin)", "\U0001F427"},
    {"(dolphin)", "\U0001F42C"},
    {"(spouting_whale)", "\U0001F433"},
    {"(thumbs_up_sign)", "\U0001F44D"},
    {"(ghost)", "\U0001F47B"},
    {"(gem_stone)", "\U0001F48E"},
    {"(electric_light_bulb)", "\U0001F4A1"},
    {"(incoming_envelope)", "\U0001F4E8"},
    {"(money_bag)", "\U0001F4B0"},
    {"(slot_machine)", "\U0001F3B0"},
    {"(money_with_wings)", "\U0001F4B8"},
    {"(game_die)", "\U0001F3B2"},
    {"(clapper_board)", "\U0001F3AC"},
    {"(trophy)", "\U0001F3C6"},
    {"(sparkle)", "\u2747"},
    {"(yellow_heart)", "\U0001F49B"},
    {"(sparkling_heart)", "\U0001F496"},
    {"(wrapped_present)", "\U0001F381"},
    {"(alarm_clock)", "\u23F0"},
    {"(fireworks)", "\U0001F386"},
}};

// Old Apple systems have two of them among their private characters.
static constexpr auto appleCodes = [] {
  auto codes = androidCodes;
  // Each code looked for here must stay in the Android table: a failed search would dereference
  // the end, which a constant expression doesn't allow, so the build would stop. ":-)" is a
  // separate entry and keeps the Android emoji.
  std::ranges::find(codes, ":)", &Emoji::Code::code)->emoji = "\uE056";
  std::ranges::find(codes, "(highfive)", &Emoji::Code::code)->emoji = "\uE012";
  return codes;
}();

std::span<const Emoji::Code> Emoji::GetAndroidEmojiCodes() { return androidCodes; }
std::span<const Emoji::Code> Emoji::GetAppleEmojiCodes() { return appleCodes; }
std::span<const Emoji::Code> Emoji::GetGenericEmojiCodes() { return {}; }
std::span<const Emoji::Code> Emoji::GetEmojiCodes() {
  switch (engine::Device::Facts().platform) {
    case engine::Platform::Android:
    case engine::Platform::Web:
      return GetAndroidEmojiCodes();
    case engine::Platform::IPhone:
      return GetAppleEmojiCodes();
    case engine::Platform::Desktop:
      break;
  }
  return GetGenericEmojiCodes();
}

static void ReplaceAll(std::string& text, std::string_view from, std::string_view to) {
  // The search goes on behind the inserted text, so a replacement is not searched again. An empty
  // "from" would be found forever, so no code or emoji in the tables may be empty.
  for (size_t found = text.find(from); found != text.npos; found = text.find(from, found + to.size()))
    text.replace(found, from.size(), to);
}

std::string Emoji::Process(std::string text) {
  // Every code in the tables begins with ":" or "(", so a text with neither needs no walk. A new
  // code with another first character has to be added here too.
  if (text.find_first_of(":(") == text.npos) return text;
  for (const auto& [code, emoji] : GetEmojiCodes()) ReplaceAll(text, code, emoji);
  return text;
}
std::string Emoji::UnProcess(std::string text) {
  // Where two codes share an emoji, the first one in the table wins: on Android a text written
  // with ":-)" comes back with ":)".
  for (const auto& [code, emoji] : GetEmojiCodes()) ReplaceAll(text, emoji, code);
  return text;
}

std::string Emoji::GetAllEmoji() {
  std::string all;
  for (const Code& code : GetEmojiCodes()) all.append(code.code) += ' ';
  return all;
}

}  // namespace framework
