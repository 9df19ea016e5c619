/*
 * Tests texts at three levels: the bounds that TextMesh measures, the glyphs and places in a
 * TextLayout, and the quads and pixels that are drawn at last. Most expectations compare one text
 * with another, such as the widths of two strings, so they hold without fixed numbers for the
 * font's letters. The fixture gives each test a fresh world with one text, whose fields a test
 * sets before it measures or draws.
 */
#include <gtest/gtest.h>

#include "Camera.h"
#include "Canvas.h"
#include "Fonts.h"
#include "Paint.h"
#include "ScreenCapture.h"
#include "Sprite.h"
#include "TextMesh.h"
#include "engine/TestWorld.h"
#include "engine/content/TestContent.h"

namespace engine {
namespace {

struct TextMeshTest : testing::Test {
  // Declared first because the scene and the text are made out of it.
  TestWorld world;
  SceneObject& scene = world.scenes.Active();
  TextMesh& text = scene.AddChild("text").Add<TextMesh>();

  float WidthOf(const std::string& words) { return text.Measure(words).Size().x; }
};

TEST_F(TextMeshTest, MeasuresWhatItWouldShow) {
  text.size = 2;
  text.anchor = TextMesh::Anchor::LowerLeft;
  text.SetText("Выигрыш 1 250");
  EXPECT_EQ(text.Measure("Выигрыш 1 250"), text.LocalBounds());
  EXPECT_EQ(text.LocalBounds().min, Vector2());
  // Digits share one width, so a number that counts up keeps its size.
  EXPECT_EQ(WidthOf("111"), WidthOf("888"));  // a counter doesn't tremble
  EXPECT_GT(WidthOf("WW"), WidthOf("ii"));
  EXPECT_TRUE(text.Measure("").IsEmpty());
  // The text stays the same here; the new anchor alone has to renew the layout.
  text.anchor = TextMesh::Anchor::UpperRight;
  EXPECT_EQ(text.LocalBounds().max, Vector2());
}

TEST_F(TextMeshTest, BreaksLinesBetweenWordsAndThenWithinThem) {
  // Measured before wrapWidth is set. With a line spacing of 1 each further line adds this height
  // once more, so the quotient is the number of lines.
  const float line = text.Measure("one").Size().y;
  const auto lines = [&](const std::string& words) {
    return std::round(text.Measure(words).Size().y / line);
  };
  // A little more than the two words need, so that rounding doesn't break them apart but a third
  // word doesn't fit.
  text.wrapWidth = WidthOf("two words") * 1.05f;
  EXPECT_EQ(lines("two words"), 1);
  EXPECT_EQ(lines("two words more"), 2);
  // The w still fits on the first line, but with the rest of its word it moves to the second,
  // which makes the whole narrower.
  EXPECT_LT(WidthOf("one two words"), WidthOf("one two w"));
  EXPECT_EQ(lines("two words 👍🏽"), 2);
  EXPECT_LE(WidthOf("two words more or less"), text.wrapWidth);
  EXPECT_EQ(lines("a\n\nb"), 3);
  EXPECT_EQ(lines("averylongwordthatfitsnowhere"), 3);
  EXPECT_LE(WidthOf("averylongwordthatfitsnowhere"), text.wrapWidth);
}

TEST_F(TextMeshTest, TellsOnlyRealChanges) {
  int changes = 0;
  const auto connection = text.TextChanged.Connect([&] { ++changes; });
  text.SetText("1");
  text.SetText("1");
  // Called by name with a number, which has to arrive as the text "2" and count as the second
  // change.
  EXPECT_TRUE(text.Owner().Call("SetText", int64_t(2)));
  EXPECT_EQ(text.Text(), "2");
  EXPECT_EQ(changes, 2);
}

TEST_F(TextMeshTest, LettersStayForTheFrameThatShowsThem) {
  Fonts& fonts = Fonts::Of(world);
  const Letterform& letter = fonts.Find("").Find('M');
  const Ref<const Texture> first(fonts.Find(letter, 1000, 0).texture);
  const auto fill = [&](int outline) {
    // Asks for ever larger letters until the edition has moved on twice.
    const int edition = fonts.Edition() + 2;
    for (int size = 600; fonts.Edition() < edition; ++size) fonts.Find(letter, size, outline);
  };
  fill(0);
  // However much was drawn since, no frame has passed, so the texture must still be there.
  EXPECT_TRUE(first);
  world.Step(0.1);
  // An outline of 1 asks for letters that the first round hasn't drawn; the same ones again might
  // just be found.
  fill(1);
  EXPECT_FALSE(first);
}

// Many texts grow out of nothing.
TEST_F(TextMeshTest, CanBeReadWhileItGrows) {
  text.SetText("1");
  // At size 0.5 these fit letter sizes of 4, 60, 160, 220 and 240 quarter pixels. If each step is
  // one frame, they are drawn at 4, 32, 128, 128 and 128, so stretched by at most 1.875.
  for (const float pixels : {0.f, 30.f, 80.f, 110.f, 120.f}) {
    Canvas canvas;
    canvas.Enter({{pixels, 0}, {0, -pixels}, {}});
    text.Draw(canvas);
    world.Step(0.1);
    const Canvas::Quad& letter = canvas.Quads().front();
    const float seen = (letter[2].point - letter[0].point).Length();
    // Corners 0 and 2 lie across from each other. Divided by the texel size, their distance in the
    // texture is in pixels, as the one on the canvas is.
    const Vector2 drawn = (letter[2].texel - letter[0].texel) / canvas.Batches().front().texture->TexelSize();
    EXPECT_LT(seen, drawn.Length() * 2.2f) << pixels;
  }
}

// Players' names come from all over the world. Each is compared with the single letters that it shows.
TEST_F(TextMeshTest, LettersStandAsTheyAreRead) {
  Font& font = Fonts::Of(world).Find("");
  // The second string has the letters from left to right as they are seen, without spaces, since
  // the layout keeps none. A tag parts the text into runs that are shaped alone, so the Hebrew
  // after a colour stands to the right of that before it.
  const std::pair<std::string, std::u32string> cases[] = {
      {"Anna & Иван", U"Anna&Иван"},
      {"\u05D0\u05D1(1)", U"(1)\u05D1\u05D0"},
      {"win 5: \u0633\u0644\u0627\u0645!", U"win5:\u0645\uFEFC\uFEB3!"},  // joined; two letters became one
      {"\u05D0\u05D1 <sprite name=\"a/b\"> ^CFF0000FF\u05D2\u05D3", U"\u05D1\u05D0\u05D3\u05D2"},
      {"\u0915\u093F", U"\u093F\u0915"},
      {"Anna <3 fitt -> \u05D0", U"Anna<3fitt->\u05D0"},
      {"👩\u200DSofia", U"👩Sofia"},
      {"\u2068Anna\u2069", U"Anna"},
      {"©\uFE0F5\uFE0F♥\uFE0E", U"©5♥"},
      {"\u0915🏽", U"\u0915"},
  };
  for (const auto& [written, seen] : cases) {
    TextLayout layout;
    layout.Set(world, written, {&font, 0, 1, {}});
    std::vector<uint32_t> glyphs, expected;
    // Pictures would have no form to ask, but the sprite named in the cases doesn't exist and
    // leaves no letter.
    for (const auto& letter : layout.Letters()) glyphs.push_back(letter.form->glyph);
    for (const char32_t letter : seen) expected.push_back(font.Find(letter).glyph);
    EXPECT_EQ(glyphs, expected) << written;
  }
}

// A fatha stands higher over a high letter.
TEST_F(TextMeshTest, SignsStandAtTheirLetters) {
  const auto placeOver = [&](const std::string& letter) {
    TextLayout layout;
    layout.Set(world, letter + "\u064E", {&Fonts::Of(world).Find(""), 0, 1, {}});
    // The sign comes before its letter in the layout, so the front one is taken.
    const auto& sign = layout.Letters().front();
    return sign.place + Vector2{sign.form->indent, 0};
  };
  // Beh is low and wide, lam is tall and narrow.
  const Vector2 low = placeOver("\u0628"), high = placeOver("\u0644");
  EXPECT_GT(high.y, low.y);
  EXPECT_LT(high.x, low.x);
}

TEST_F(TextMeshTest, SeveralCharactersMayBeOneLetter) {
  // One emoji is the measure: a sequence that fell apart into its characters would be wider.
  const float thumb = WidthOf("👍");
  for (const std::string one : {"😃", "👍🏽", "❤️", "1️⃣", "🇩🇪", "👨‍👩‍👧"})
    EXPECT_NEAR(WidthOf(one), thumb, thumb * 0.01f) << one;
  EXPECT_FLOAT_EQ(WidthOf("5👍"), WidthOf("1") + thumb);  // digits are as wide as elsewhere
  EXPECT_LT(WidthOf("\u0915\u094D\u0937"), WidthOf("\u0915\u0937") * 0.9f);  // Hindi
}

// Texts come from servers too.
TEST_F(TextMeshTest, BrokenTextsAreShownAsFarAsTheyGo) {
  for (const std::string broken : {"ab\xF0\x9F",
                                   "\xFF\xFE"
                                   "ab",
                                   "ab<sprite name=\"x", "ab^C12", "ab^CGGGGGGGG"}) {
    // Broken bytes show a replacement character and unfinished tags show as letters, so something
    // is added to the width of "ab".
    EXPECT_GT(WidthOf(broken), WidthOf("ab")) << broken;
  }
  // Whole tags take no width, even when their sprite is missing.
  EXPECT_EQ(WidthOf("ab<sprite name=\"missing\">"), WidthOf("ab"));
  EXPECT_EQ(WidthOf("ab<sprite name=\"\">"), WidthOf("ab"));
  EXPECT_EQ(WidthOf("AB<SPRITE NAME=\"MISSING\">"), WidthOf("AB"));
  EXPECT_EQ(WidthOf("a^CFF0000FFb"), WidthOf("ab"));
}

TEST_F(TextMeshTest, ShowsPicturesAndColorsInsideALine) {
  scene.AddChild("camera").Add<Camera>();
  world.screen = {100, 100};
  world.assets.Mount(
      "",
      std::make_unique<TestContent>(TestContent::Files{
          {"pictures/coins.json",
           R"({"sprites": {"Gold": {"size": [2, 1], "shapes": [{"size": [2, 1], "colors": ["#ff0000"]}]}}})"}}));
  text.size = 4;
  text.SetText("<sprite name=\"coins/gold\">");
  const auto colorAt = [&](int x, int y) {
    return Paint::FromPixel(DrawScreen(world)->Pixel(x, y)).ToColor();
  };
  EXPECT_EQ(colorAt(50, 50), (Color{1, 0, 0}));
  // The sprite is twice as wide as high, a picture is 1.1 of the size high and the size is 4.
  EXPECT_NEAR(text.LocalBounds().Size().x, 2 * 1.1f * 4, 1e-4);
  text.SetText("^C00FF00FF█");
  EXPECT_EQ(colorAt(50, 50), (Color{0, 1, 0}));
  text.color = {0, 0, 1};
  text.SetText("█");
  // Lays the text out before it is drawn, so the drawing has to remember that the letters are new.
  text.LocalBounds();  // changes nothing of what is drawn
  EXPECT_EQ(colorAt(50, 50), (Color{0, 0, 1}));
}

}  // namespace
}  // namespace engine
