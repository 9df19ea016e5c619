/*
 * Finds a typeface for each character and packs the rendered glyphs into shared texture pages. A
 * Font picks the first of its members that has the character and remembers the resulting
 * Letterform. Fonts::Find then looks up the glyph by that Letterform's address, size and outline,
 * and on a miss renders it and puts it on a page. Letterforms must therefore stay where they are
 * for as long as glyphs are cached.
 */
#include "Fonts.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <iterator>
#include <stdexcept>

#include "engine/World.h"

namespace engine {

static constexpr const char* ownFamily = "Manrope";
static constexpr int pageSize = 1024, maxPages = 8;

static const PerWorld<Fonts> fonts;

// What the system knows of its fonts is read once and never changes.
static FcConfig* SystemFonts() {
  static FcConfig* const known = FcInitLoadConfigAndFonts();
  return known;
}

// One installed font, in the order of search. Its character set tells whether it has a letter
// without opening the file.
struct Font::Member {
  std::string file;
  int index;
  bool isColored;
  bool isThin;  // beside the game's own letters
  std::shared_ptr<FcCharSet> characters;
  std::unique_ptr<Typeface> typeface;  // opened for its first letter
};

// The heaviest cut of the family comes first, then the game's own letters, then what the system thinks most
// like them.
Font::Font(FT_Library library, const std::string& family) : _library(library) {
  const auto text = [](const std::string& value) { return reinterpret_cast<const FcChar8*>(value.c_str()); };
  const std::unique_ptr<FcPattern, decltype(&FcPatternDestroy)> pattern(FcPatternCreate(), FcPatternDestroy);
  if (!family.empty()) FcPatternAddString(pattern.get(), FC_FAMILY, text(family));
  FcPatternAddString(pattern.get(), FC_FAMILY, text(ownFamily));
  FcPatternAddInteger(pattern.get(), FC_WEIGHT, FC_WEIGHT_EXTRABOLD);
  FcConfigSubstitute(SystemFonts(), pattern.get(), FcMatchPattern);
  FcDefaultSubstitute(pattern.get());
  FcResult result = FcResultMatch;
  const std::unique_ptr<FcFontSet, decltype(&FcFontSetDestroy)> found(
      FcFontSort(SystemFonts(), pattern.get(), FcTrue, nullptr, &result), FcFontSetDestroy);
  for (int i = 0; found && i < found->nfont; ++i) {
    FcChar8* file = nullptr;
    FcCharSet* characters = nullptr;
    // A font that doesn't state its weight counts as bold, and so not as thin.
    int index = 0, weight = FC_WEIGHT_BOLD;
    FcBool isColored = FcFalse;
    FcPatternGetInteger(found->fonts[i], FC_INDEX, 0, &index);
    FcPatternGetBool(found->fonts[i], FC_COLOR, 0, &isColored);
    FcPatternGetInteger(found->fonts[i], FC_WEIGHT, 0, &weight);
    // The file name and the character set belong to the found patterns, which are freed when the
    // constructor ends, so a member keeps its own copy of the one and a reference to the other.
    // The first member is never marked thin, whatever its weight.
    if (FcPatternGetString(found->fonts[i], FC_FILE, 0, &file) == FcResultMatch &&
        FcPatternGetCharSet(found->fonts[i], FC_CHARSET, 0, &characters) == FcResultMatch)
      _members.push_back({reinterpret_cast<const char*>(file),
                          index,
                          isColored == FcTrue,
                          i > 0 && weight <= FC_WEIGHT_MEDIUM,
                          {FcCharSetCopy(characters), FcCharSetDestroy},
                          nullptr});
  }
  // Later code relies on at least one member: Make falls back on the first when none has a
  // character.
  if (_members.empty()) throw std::runtime_error("No font is installed");
  const Typeface* const first = Open(_members.front());
  _ascent = first->Ascent();
  _descent = first->Descent();
  // The widest digit sets the width that Make gives to all ten.
  for (char32_t digit = '0'; digit <= '9'; ++digit)
    _digitWidth = std::max(_digitWidth, first->Width(first->Find(digit)));
}

Font::~Font() = default;

const Typeface* Font::Open(Member& member) {
  if (!member.typeface)
    member.typeface = std::make_unique<Typeface>(_library, member.file, member.index, member.isThin);
  return member.typeface.get();
}

const Letterform& Font::Find(char32_t character, bool preferColored) {
  // A null typeface marks an entry that hasn't been made yet.
  if (character < _common.size() && !preferColored) {
    Letterform& common = _common[character];
    if (!common.typeface) common = Make(character, false);
    return common;
  }
  // Characters end at 0x10FFFF, so bit 31 is free to keep the coloured form of a character apart
  // from its usual one. The map may grow, but references to its values stay valid.
  const auto [known, isNew] = _others.try_emplace(uint32_t(character) | uint32_t(preferColored) << 31);
  if (isNew) known->second = Make(character, preferColored);
  return known->second;
}

Letterform Font::Make(char32_t character, bool preferColored) {
  constexpr char32_t firstEmoji = 0x1F000;
  preferColored |= character >= firstEmoji;
  const auto has = [&](const Member& member) { return FcCharSetHasChar(member.characters.get(), character); };
  // Coloured members are tried first if wanted, then all in order. Without a match the first
  // member supplies whatever glyph its Find returns for an unknown character.
  auto chosen = std::ranges::find_if(
      _members, [&](const Member& member) { return preferColored && member.isColored && has(member); });
  if (chosen == _members.end()) chosen = std::ranges::find_if(_members, has);
  const Typeface* const typeface = Open(chosen == _members.end() ? _members.front() : *chosen);
  Letterform letter{typeface, typeface->Find(character), 0, 0, typeface->IsColored()};
  letter.width = typeface->Width(letter.glyph);
  // Digits all advance equally, so that a changing number doesn't shift: if the widest is 10 and
  // this one 6, it is indented by 2 and gets a width of 10.
  if (character >= '0' && character <= '9') {
    letter.indent = (_digitWidth - letter.width) / 2;
    letter.width = _digitWidth;
  }
  return letter;
}

Fonts& Fonts::Of(World& world) { return fonts.In(world); }

Fonts::Fonts() {
  if (FT_Init_FreeType(&_library)) throw std::runtime_error("Fonts can't be used");
}

Fonts::~Fonts() {
  // The typefaces must go while the library still exists; as members they would otherwise outlive
  // it.
  _fonts.clear();
  FT_Done_FreeType(_library);
}

Font& Fonts::Find(const std::string& family) {
  auto& font = _fonts[family];
  if (!font) font = std::make_unique<Font>(_library, family);
  return *font;
}

const Fonts::Glyph& Fonts::Find(const Letterform& letter, int size, int outline) {
  const Key key{&letter, size, outline};
  if (const auto known = _glyphs.find(key); known != _glyphs.end()) return known->second;
  // Made before the map is touched, because Put may clear the map. The returned reference holds
  // until that happens. Empty glyphs are stored too, so they aren't rendered again.
  const Glyph made = Make(letter, size, outline);
  return _glyphs[key] = made;
}

Fonts::Glyph Fonts::Make(const Letterform& letter, int size, int outline) {
  // A coloured letter gets no outline, only an empty glyph. Otherwise quarters become pixels: a
  // size of 50 renders at 12.5.
  if (letter.isColored && outline > 0) return {};
  return Put(letter.typeface->Render(letter.glyph, float(size) / 4, float(outline) / 4));
}

Fonts::Glyph Fonts::Put(const Typeface::Image& image) {
  // Whatever passes here is sure to fit on a fresh page.
  if (image.width == 0 || image.height == 0 || image.width >= pageSize || image.height >= pageSize) return {};
  // Pages fill in rows from the top, each as high as its tallest glyph. A glyph that doesn't fit
  // beside the last one starts a new row, and one that doesn't fit below starts a new page.
  if (_x + image.width >= pageSize) {
    _x = 0;
    _y += _rowHeight;
    _rowHeight = 0;
  }
  if (_pages.empty() || _y + image.height >= pageSize) {
    if (_pages.size() == maxPages) {
      const uint64_t frame = World::Current().Now().frame;
      // Pages given up earlier in the same frame are kept, since its quads may still point to
      // them; those from a former frame are released.
      if (std::exchange(_fullFrame, frame) != frame) _full.clear();
      std::ranges::move(std::exchange(_pages, {}), std::back_inserter(_full));
      _glyphs.clear();
      ++_edition;
    }
    // Clear, but white, so that smooth edges don't darken.
    _pages.push_back(std::make_shared<Texture>(pageSize, pageSize,
                                               Texture::Pixels(size_t(pageSize * pageSize), 0x00FFFFFF)));
    _x = _y = _rowHeight = 0;
  }
  Texture& page = *_pages.back();
  page.Put(_x, _y, image.width, image.height, image.pixels.data());
  const Vector2 corner{float(_x), float(_y)}, size{float(image.width), float(image.height)};
  // One texel stays free between neighbours, to the right and below.
  _x += image.width + 1;
  _rowHeight = std::max(_rowHeight, image.height + 1);
  // Texels count from the upper left, the place from the lower left: a top of 20 and a height of
  // 15 put the lower edge at 5.
  const Vector2 texel = page.TexelSize(), lowerLeft{float(image.left), float(image.top - image.height)};
  return {&page, {corner * texel, (corner + size) * texel}, {lowerLeft, lowerLeft + size}};
}

}  // namespace engine
