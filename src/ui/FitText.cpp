#include "FitText.h"

#include <algorithm>
#include <ranges>

namespace ui {

REGISTER(FitText)

void FitText::OnStart() {
  _mesh = Owner().Get<engine::TextMesh>();
  _fullSize = _mesh->size;
  if (Owner().Parent()) _picture = Owner().Parent()->Get<engine::SpriteRenderer>();
  if (_picture) _leastWidth = _picture->size.x;
}

void FitText::OnLateUpdate() {
  const float room = width == 0 && _picture && !fitsPicture ? _picture->size.x - 2 * margin : width;
  if (!_mesh || (_mesh->Text() == _text && room == _room)) return;
  _text = _mesh->Text();
  _room = room;
  _mesh->size = _fullSize;
  if (height > 0)
    FitLines();
  else if (room > 0)
    _mesh->size *= std::min(1.f, room / std::max(Needed().x, 1e-3f));
  if (fitsPicture && _picture) _picture->size.x = std::max(_leastWidth, Needed().x + 2 * margin);
}

void FitText::FitLines() {
  const auto fits = [&](float high) {
    const engine::Vector2 needed = Needed();
    return needed.x <= _mesh->wrapWidth && needed.y <= high;
  };
  _mesh->wrapWidth = _room;
  while (!fits(height) && _mesh->size > _fullSize / 3) _mesh->size *= 0.95f;
  // Lines of about the same length look better than a last word alone, but not than a broken one.
  const float high = Needed().y * 1.01f;
  float widestWord = 0.1f;
  for (const auto word : std::views::split(_text, ' '))
    widestWord = std::max(widestWord, _mesh->Measure(std::string(word.begin(), word.end())).Size().x);
  while (fits(high) && _mesh->wrapWidth > widestWord) _mesh->wrapWidth *= 0.96f;
  _mesh->wrapWidth /= 0.96f;
}

}  // namespace ui
