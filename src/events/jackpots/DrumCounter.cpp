/*
 * Shows a text as a row of drums, of which only those whose digit changes roll. SetText splits the
 * text into letters and lets Arrange rebuild the row when digits and separators stand in other
 * places. Then it gives each drum its digit.
 */
#include "DrumCounter.h"

#include <algorithm>

namespace events::jackpots {

using engine::SceneObject;
using engine::Tween;

REGISTER(Drum)
REGISTER(DrumCounter)

void Drum::Show(const std::string& digit) {
  if (_digit == digit) return;
  // Completed before _digit changes, because the end of a roll writes _digit into the shown label.
  _roll.Complete();
  const bool isFirst = std::exchange(_digit, digit).empty();
  if (isFirst || !IsActiveAndEnabled()) return shown->SetText(digit);
  next->SetText(digit);
  // After the roll the shown label takes the digit and the face jumps back, which leaves the other
  // label ready above it.
  _roll = Tween::MoveY(*face, -height, rollSeconds).SetEase(engine::Ease::OutBack).OnEnd([this] {
    shown->SetText(_digit);
    face->transform.SetPosition(engine::Vector3());
  });
}

void DrumCounter::OnCreate() {
  _row = &Owner().AddChild("Row");
  drum->Owner().SetActive(false);
  separator->SetActive(false);
}

static bool IsDigit(const std::string& letter) { return letter >= "0" && letter <= "9"; }

void DrumCounter::SetText(const std::string& text) {
  if (std::exchange(_text, text) == text) return;
  std::vector<std::string> letters;
  for (const char byte : text) {
    const bool isWithin = (byte & 0xc0) == 0x80;  // a letter of several bytes goes on
    if (!isWithin) letters.emplace_back();
    letters.back() += byte;
  }
  std::string pattern;
  for (const std::string& letter : letters) pattern += IsDigit(letter) ? '0' : ',';
  // Both "1,234" and "1,235" have the pattern "0,000", so the drums stay and the last one rolls.
  // From "999" to "1,000" the row is built anew.
  if (std::exchange(_pattern, pattern) != pattern) Arrange(letters);
  std::erase_if(letters, std::not_fn(IsDigit));
  for (size_t i = 0; i < letters.size(); ++i) _drums[i]->Show(letters[i]);
}

void DrumCounter::Arrange(const std::vector<std::string>& letters) {
  for (SceneObject* child : _row->Children()) child->Destroy();
  _drums.clear();
  const auto widthOf = [this](const std::string& letter) {
    return IsDigit(letter) ? drumWidth : separatorWidth;
  };
  float needed = 0;
  for (const std::string& letter : letters) needed += widthOf(letter);
  float x = -needed / 2;
  for (const std::string& letter : letters) {
    SceneObject& copy = (IsDigit(letter) ? drum->Owner() : *separator).Clone(*_row);
    copy.transform.SetPosition({x + widthOf(letter) / 2, 0, 0});
    copy.SetActive(true);
    x += widthOf(letter);
    if (IsDigit(letter)) _drums.push_back(copy.Get<Drum>());
  }
  // With the default sizes "1,234" needs 1.74 and keeps its scale. The lower bound avoids a
  // division by zero for an empty text.
  const float scale = std::min(1.f, width / std::max(needed, 0.01f));
  _row->transform.SetScale({scale, scale, 1});
}

}  // namespace events::jackpots
