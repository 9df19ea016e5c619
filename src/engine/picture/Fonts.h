#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "Texture.h"
#include "Typeface.h"
#include "engine/Geometry.h"

namespace engine {

class World;

// A font with those that help it out: whatever it lacks is taken from the next one that has it.
class Font {
 public:
  Font(FT_LibraryRec_* library, const std::string& family);
  ~Font();

  const Letterform& Find(char32_t character, bool preferColored = false);
  const Letterform& Keep(const Letterform& shaped) { return *_shaped.insert(shaped).first; }
  float Ascent() const { return _ascent; }
  float Descent() const { return _descent; }

 private:
  struct Member;
  Letterform Make(char32_t character, bool preferColored);
  const Typeface* Open(Member& member);

  FT_LibraryRec_* _library;
  std::vector<Member> _members;
  float _ascent = 0.8f, _descent = 0.2f;
  float _digitWidth = 0;
  std::array<Letterform, 0x500> _common;  // European letters
  std::unordered_map<uint32_t, Letterform> _others;
  std::set<Letterform> _shaped;  // as they are beside others
};

// All letters on the screen, each drawn once for every size it is seen in.
class Fonts {
 public:
  static Fonts& Of(World& world);
  Fonts();
  ~Fonts();

  // The game's own without a name.
  Font& Find(const std::string& family);

  struct Glyph {
    const Texture* texture = nullptr;  // none when there is nothing to see
    Rect texels;
    Rect place;  // in pixels from where the letter stands, upwards
  };
  // Sizes and outlines in quarters of a pixel.
  const Glyph& Find(const Letterform& letter, int size, int outline);
  // Another one when all glyphs were given up to make room.
  int Edition() const { return _edition; }

 private:
  Glyph Make(const Letterform& letter, int size, int outline);
  Glyph Put(const Typeface::Image& image);

  FT_LibraryRec_* _library = nullptr;
  std::map<std::string, std::unique_ptr<Font>, std::less<>> _fonts;
  struct Key {
    const Letterform* letter;
    int size, outline;
    friend bool operator==(const Key&, const Key&) = default;
  };
  struct Hash {
    size_t operator()(const Key& key) const {
      return std::hash<const void*>()(key.letter) * 31 + size_t(key.size * 64 + key.outline);
    }
  };
  std::unordered_map<Key, Glyph, Hash> _glyphs;
  std::vector<std::shared_ptr<Texture>> _pages;
  std::vector<std::shared_ptr<Texture>> _full;  // given up, but the frame that is being drawn may show them
  uint64_t _fullFrame = 0;                      // the frame in which pages were given up
  int _edition = 0;
  int _x = 0, _y = 0, _rowHeight = 0;  // where the last page has room
};

}  // namespace engine
