#include "FitText.h"

#include <algorithm>

#include "engine/SceneObject.h"

namespace ui {

REGISTER(FitText)

engine::Rect FitText::BoundsOf(const engine::SceneObject& object, const engine::SceneObject& in) {
  for (const auto& text : object.FindAll<FitText>()) text->Fit();
  return engine::Drawable::BoundsOf(object, in);
}

void FitText::Prepare() {
  _mesh = Owner().Get<engine::TextMesh>();
  if (!_mesh) return;
  _fullSize = _mesh->size;
  if (Owner().Parent()) _picture = Owner().Parent()->Get<engine::SpriteRenderer>();
  if (_picture) _leastWidth = _picture->size.x;
}

void FitText::Fit() {
  if (!_mesh) Prepare();
  const float room = width == 0 && _picture && !fitsPicture ? _picture->size.x - 2 * margin : width;
  if (!_mesh || (_mesh->Text() == _text && room == _room && height == _high)) return;
  _text = _mesh->Text();
  _room = room;
  _high = height;
  _mesh->size = _fullSize;
  if (height > 0)
    FitLines();
  else if (room > 0)
    _mesh->size *= std::min(1.f, room / std::max(Needed().x, 1e-3f));
  if (fitsPicture && _picture) _picture->size.x = std::max(_leastWidth, Needed().x + 2 * margin);
}

// As a part of the letters' size. A picture inside the text counts as one.
float FitText::LongestWord() const {
  constexpr std::string_view picture = "<sprite ";
  std::string words = _text;
  for (size_t i = 0; i < words.size(); ++i)
    if (words.compare(i, picture.size(), picture) == 0)
      i = std::min(words.find('>', i), words.size());
    else if (words[i] == ' ')
      words[i] = '\n';
  _mesh->wrapWidth = 0;
  return _mesh->Measure(words).Size().x / _mesh->size;
}

// No word is broken, unless it is too long even in letters of a third. What is too much for the height gets
// smaller still: it would push the way out of a window off the screen.
void FitText::FitLines() {
  const float word = LongestWord();
  const auto fits = [&](float high) {
    const engine::Vector2 needed = Needed();
    return std::max(needed.x, word * _mesh->size) <= _mesh->wrapWidth && needed.y <= high;
  };
  _mesh->wrapWidth = _room;
  while (Needed().y > height || (!fits(height) && _mesh->size > _fullSize / 3)) _mesh->size *= 0.95f;
  // Lines of about the same length look better than a last word alone.
  const float high = Needed().y * 1.01f;
  while (fits(high) && _mesh->wrapWidth > 0.1f) _mesh->wrapWidth *= 0.96f;
  _mesh->wrapWidth /= 0.96f;
}

}  // namespace ui
