/*
 * Holds the words a script can use, each a function from arguments to a task, and the comparison
 * of texts. PlayWords wraps each function in Taking, which checks the number of arguments first.
 * Words that wait go through WaitUntil, which asks once a frame what is still wrong and throws
 * that as the error when time is up. Words that touch first let FindPlace look for a pixel where
 * the object itself would get the touch, then post what the finger does, a frame at a time. All of
 * them work on World::Current().
 */
#include "PlayWords.h"

#include <SDL_image.h>
#include <fmt/format.h>
#include <unicode/regex.h>

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <stdexcept>

#include "engine/World.h"
#include "engine/picture/Camera.h"
#include "engine/picture/ScreenCapture.h"
#include "engine/picture/TextMesh.h"
#include "engine/sound/AudioListener.h"
#include "engine/sound/AudioRecorder.h"
#include "engine/touch/Collider.h"
#include "engine/touch/TextInput.h"
#include "engine/touch/TouchItem.h"
#include "engine/touch/Touches.h"

namespace engine {

namespace {

using Arguments = PlayScript::Arguments;
constexpr double patience = 30;  // seconds
constexpr int finger = 1;

// The texts in the tree from an object down.
std::vector<std::string> ShownTexts(const SceneObject& object) {
  std::vector<std::string> texts;
  for (const auto& text : object.FindAll<TextMesh>())
    if (text->IsEnabled()) texts.push_back(text->Text());
  return texts;
}

// All kinds of blanks look the same.
std::string Plain(std::string text) {
  // Searches from the start after each replacement, which ends because the new blank is none of
  // those looked for. Blanks in a row stay as many as they were.
  for (const std::string_view blank : {"\u00a0", "\u202f", "\u2009", "\n"})
    for (size_t at; (at = text.find(blank)) != std::string::npos;) text.replace(at, blank.size(), " ");
  return text;
}

// Finds active objects; "Name[2]" leaves the third.
std::vector<SceneObject*> FindObjects(std::string_view path) {
  // This value means that no index was given, so all finds are returned. For "Name[2]" the bracket
  // is at 4 and the size is 7, which leaves 7 - 4 - 2 = 1 character, the "2". What is no integer
  // counts as 0.
  size_t index = std::string::npos;
  if (const size_t bracket = path.rfind('['); path.ends_with(']') && bracket != std::string::npos) {
    index = size_t(ToInteger(std::string(path.substr(bracket + 1, path.size() - bracket - 2))).value_or(0));
    path = path.substr(0, bracket);
  }
  std::vector<SceneObject*> found;
  // The lambda is handed itself, as it can't call itself by name. Parents come before their
  // children, and this order is what an index counts in. An inactive object hides everything below
  // it.
  const auto visit = [&](const auto& self, SceneObject& object) -> void {
    if (!object.IsActive()) return;
    if (object.IsAt(path)) found.push_back(&object);
    for (SceneObject* child : object.Children()) self(self, *child);
  };
  visit(visit, World::Current().Root());
  if (index == std::string::npos) return found;
  return index < found.size() ? std::vector{found[index]} : std::vector<SceneObject*>();
}

float NumberAt(const Arguments& arguments, size_t index) {
  const auto number = ToNumber(arguments.at(index));
  if (!number) throw std::invalid_argument(arguments[index] + " is no number");
  return float(*number);
}

// Why an object isn't shown, or nothing. The arguments are its path and perhaps a text.
std::string WhatIsMissing(const Arguments& arguments) {
  const auto objects = FindObjects(arguments.at(0));
  if (objects.empty()) return "It isn't there";
  if (arguments.size() < 2) return "";
  std::string shown;
  // One fitting text on any of the objects is enough. Otherwise all texts seen go into the
  // message, such as: It shows "closed", "open".
  for (const SceneObject* object : objects)
    for (const auto& text : ShownTexts(*object)) {
      if (Matches(text, arguments[1])) return "";
      shown += (shown.empty() ? "\"" : ", \"") + text + "\"";
    }
  return shown.empty() ? "It shows no text" : "It shows " + shown;
}

// Goes on when the test finds nothing to complain of.
Task<> WaitUntil(std::function<std::string()> whatIsWrong, double seconds = patience) {
  // A reference, so it shows the new time after each frame. The test runs before the first wait,
  // so what already holds costs no frame, and it runs before the clock is looked at, so it has a
  // last chance when time is up.
  const auto& now = World::Current().Now();
  const double end = now.real + seconds;
  for (std::string wrong = whatIsWrong(); !wrong.empty(); wrong = whatIsWrong()) {
    if (now.real >= end) throw std::runtime_error(wrong + ", after " + ToText(seconds) + " seconds");
    co_await NextFrame();
  }
}

Task<> UntilShown(Arguments arguments) {
  // The lambda holds its own copy of the arguments, since this function has returned long before
  // the task is done.
  return WaitUntil([arguments] { return WhatIsMissing(arguments); });
}

Task<> Within(Arguments arguments) {
  // For within 1.5 Balance "9,990" this reads 1.5, and the other two go on as the arguments of
  // until.
  const float seconds = NumberAt(arguments, 0);
  return WaitUntil(
      [shown = Arguments(arguments.begin() + 1, arguments.end())] { return WhatIsMissing(shown); }, seconds);
}

Task<> UntilGone(Arguments arguments) {
  // With a text, it is enough that the object shows another one; it needn't vanish.
  return WaitUntil([arguments] { return WhatIsMissing(arguments).empty() ? "It is still there" : ""; });
}

Task<> Expect(Arguments arguments) {
  if (const auto missing = WhatIsMissing(arguments); !missing.empty()) throw std::runtime_error(missing);
  co_return;
}

}  // namespace

std::optional<Vector2> FindTouchable(const SceneObject& object) {
  // The object's own TouchItem comes first, then one below it, then one above it, so the name of a
  // button's label works as well as that of the button.
  const auto item = object.Get<TouchItem>() ? object.Get<TouchItem>() : object.Find<TouchItem>();
  const auto target = item ? item : object.FindAbove<TouchItem>();
  if (!target || !target->IsActiveAndEnabled()) return {};
  const auto camera = Camera::Showing(World::Current(), target->Owner().layer);
  for (const auto& collider : target->Owner().FindAll<Collider>()) {
    if (!camera || &collider->Owner() != &target->Owner()) continue;
    const Rect bounds = collider->Bounds();
    // Tries 25 points, the middle first, as parts of the bounds: on a collider 2 wide, -0.4 lies
    // 0.8 left of the middle. Only a point where the touch would reach the target itself counts,
    // so a partly covered button can still be tapped beside its cover.
    for (const float x : {0.f, -0.4f, 0.4f, -0.2f, 0.2f})
      for (const float y : {0.f, -0.4f, 0.4f, -0.2f, 0.2f}) {
        const Vector2 point = bounds.Center() + bounds.Size() * Vector2{x, y};
        const Vector2 pixel = camera->ToScreen(Vector3(point, target->Owner().transform.WorldPosition().z));
        if (Touches::WhatIsAt(pixel) == &target->Owner()) return pixel;
      }
  }
  return {};
}

namespace {

// Fingers and keys act at the start of a frame, like those of a person.
template <class Act>
NextFrame InNextFrame(const Act& act) {
  World::Current().Post(act);
  return {};
}

// Where an object can be touched, once it has stood still for so long. What never rests is touched after a
// second.
Task<Vector2> FindPlace(std::string path, double stillFor = 0) {
  constexpr double longEnough = 1;
  constexpr float stillness = 1;  // pixels a frame
  const FrameTime& now = World::Current().Now();
  double thereSince = now.real, stillSince = now.real;
  Vector2 place;
  co_await WaitUntil([&]() -> std::string {
    const auto objects = FindObjects(path);
    std::optional<Vector2> point;
    for (const SceneObject* object : objects)
      if (!point) point = FindTouchable(*object);
    if (!point) {
      // As long as there is no place to touch, the second after which even a moving object is
      // touched doesn't begin.
      thereSince = now.real;
      return objects.empty() ? "It isn't there" : "It takes no touch";
    }
    // Compares with the place of the frame before and keeps the new one in the same step. More
    // than a pixel of movement starts the rest anew.
    if ((*point - std::exchange(place, *point)).Length() > stillness) stillSince = now.real;
    // With stillFor at 0 the first half holds at once, so hold and drag don't wait for rest. A tap
    // asks for 0.15 s of it, or takes what has been touchable for 1 s.
    const bool isReady = now.real >= stillSince + stillFor || now.real >= thereSince + longEnough;
    return isReady ? "" : "It moves";
  });
  co_return place;
}

NextFrame Press(Vector2 pixel) {
  return InNextFrame([pixel] { Touches::Press(finger, pixel); });
}
NextFrame MoveTo(Vector2 pixel) {
  return InNextFrame([pixel] { Touches::Move(finger, pixel); });
}
NextFrame Release() {
  return InNextFrame([] { Touches::Release(finger); });
}

constexpr double moment = 0.15;  // a person aims for as long, and the finger rests for as long

// The next line sees what has come of it: a button acts in the next frame, and looks otherwise in the one after.
Task<> TapAt(Vector2 pixel) {
  co_await Press(pixel);
  co_await MoveTo(pixel + Vector2{3, 2});  // no finger stays quite in its place
  co_await RealSeconds(moment);
  co_await Release();
  // Type relies on these frames: it looks for the focus straight after its tap.
  for (int frames = 0; frames < 2; ++frames) co_await NextFrame();
}
Task<> Tap(Arguments arguments) { co_await TapAt(co_await FindPlace(arguments.at(0), moment)); }
Task<> TapTwice(Arguments arguments) {
  const Vector2 place = co_await FindPlace(arguments.at(0), moment);
  co_await TapAt(place);
  co_await RealSeconds(0.1);
  co_await TapAt(place);
}

Task<> Hold(Arguments arguments) {
  // Read before the press, so a wrong number fails while no finger is down.
  const float seconds = NumberAt(arguments, 1);
  co_await Press(co_await FindPlace(arguments[0]));
  co_await RealSeconds(seconds);
  co_await Release();
}

Task<> Drag(Arguments arguments) {
  constexpr int steps = 20;
  const Vector2 way{NumberAt(arguments, 1), NumberAt(arguments, 2)};
  const Vector2 from = co_await FindPlace(arguments[0]);
  co_await Press(from);
  const auto camera = Camera::All(World::Current()).back();
  // From world units to pixels: with a pixel size of 0.01, a way of -3 is -300 pixels, done in 20
  // moves of 15, one a frame. The last move has the factor 20 / 20 and so ends exactly there.
  const Vector2 pixels = way / camera->PixelSize();
  for (int i = 1; i <= steps; ++i) co_await MoveTo(from + pixels * (float(i) / steps));
  co_await Release();
}

Task<> Key(Arguments arguments) {
  co_await InNextFrame([key = arguments.at(0)] { Touches::Key(key); });
}

Task<> Type(Arguments arguments) {
  // Tap reads only the first argument, the path; the text is left for later.
  co_await Tap(arguments);
  if (!TextInput::Focused()) throw std::runtime_error("It takes no text");
  co_await InNextFrame([text = arguments.at(1)] { Touches::Type(text); });
}

Task<> WaitFor(Arguments arguments) { co_await RealSeconds(NumberAt(arguments, 0)); }

Task<> PrintTime(Arguments arguments) {
  std::printf("%.2f %s\n", World::Current().Now().game, arguments.empty() ? "" : arguments[0].c_str());
  co_return;
}

// The app lies in the background for a while.
Task<> Pause(Arguments arguments) {
  const float seconds = NumberAt(arguments, 0);
  co_await EndOfFrame();
  World& world = World::Current();
  // There is no wait between these three calls, so the script plays no frame in the background:
  // the game hears of the pause, the time is skipped, and it hears of the end.
  world.Pause(true);
  world.Skip(seconds);
  world.Pause(false);
}

// Turns or resizes the screen of a game without a window.
Task<> Resize(Arguments arguments) {
  const Vector2 size{NumberAt(arguments, 0), NumberAt(arguments, 1)};
  // Put as a negation so that a size that is not a number is refused too, as each comparison with
  // it is false.
  if (!(size.x >= 1 && size.y >= 1)) throw std::invalid_argument("A screen has at least one pixel");
  co_await InNextFrame([size] { World::Current().screen = size; });
}

Task<> Call(Arguments arguments) {
  const std::string& call = arguments.at(1);
  // "Write See you" becomes the operation Write with the argument "See you"; without a blank the
  // whole text is the name and the argument stays empty.
  const size_t blank = std::min(call.find(' '), call.size());
  const Scalar argument = blank < call.size() ? Scalar(call.substr(blank + 1)) : Scalar();
  for (SceneObject* object : FindObjects(arguments[0]))
    for (Component* component : object->Components())
      if (const auto* operation = component->ClassName().empty()
                                      ? nullptr
                                      : component->Type().FindOperation(call.substr(0, blank))) {
        // The cast to void* gives the start of the whole object, whatever class it has, and not
        // that of its Component part. The first component that has the operation gets the call,
        // and the others are left alone.
        operation->call(dynamic_cast<void*>(component), argument);
        co_return;
      }
  throw std::runtime_error("Nothing there has this operation");
}

// Goes into inactive objects too and marks them with (off), though FindObjects passes them over.
void Print(const SceneObject& object, const std::string& indent) {
  std::string line = indent + (object.IsActive() ? "" : "(off) ") + object.name;
  for (Component* component : object.Components()) {
    line += " " + std::string(component->ClassName());
    if (const auto* text = dynamic_cast<TextMesh*>(component)) line += " \"" + text->Text() + "\"";
  }
  std::puts(line.c_str());
  for (const SceneObject* child : object.Children()) Print(*child, indent + "  ");
}

Task<> Tree(Arguments arguments) {
  if (arguments.empty())
    for (const SceneObject* scene : World::Current().Root().Children()) Print(*scene, "");
  for (const auto& path : arguments)
    for (const SceneObject* object : FindObjects(path)) Print(*object, "");
  co_return;
}

std::string ToJpeg(const Texture& picture) {
  constexpr int quality = 85;
  const int width = picture.Width(), height = picture.Height();
  std::string bytes(size_t(width) * size_t(height) * 4 + 4096, '\0');  // it needs far less
  // The surface only borrows the picture's pixels: they must outlive it, and freeing it leaves
  // them alone. SDL asks for a pointer that isn't const.
  SDL_Surface* const surface =
      SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(picture.GetPixels().data()), width, height, 32,
                                         width * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_RWops* const memory = SDL_RWFromMem(bytes.data(), int(bytes.size()));
  // The 0 keeps SDL from closing the memory after the write, as its position is read next: that is
  // the length of the JPEG. A failure leaves no bytes, which Shoot takes for an error.
  const bool isMade = surface && memory && IMG_SaveJPG_RW(surface, memory, 0, quality) == 0;
  bytes.resize(isMade ? size_t(SDL_RWtell(memory)) : 0);
  if (memory) SDL_RWclose(memory);
  SDL_FreeSurface(surface);
  return bytes;
}

Task<> Shoot(Arguments arguments) {
  const std::string& path = arguments[0];
  const auto picture = co_await CaptureScreen();
  const std::string bytes = path.ends_with(".jpg") ? ToJpeg(*picture) : picture->ToPng();
  // The flush brings a failed write to light here; without it the bytes could still be in the
  // buffer when the stream is tested.
  if (bytes.empty() || !(std::ofstream(path, std::ios::binary) << bytes << std::flush))
    throw std::runtime_error("It can't be written there");
}

// What goes on beside the lines that follow, until the game ends.
const PerWorld<Tasks> aside;

Task<> FilmForEver(std::string name, float interval) {
  for (int number = 1;; ++number) {
    // Gives spin-001.png, spin-002.png and so on; from 1000 the number just gets longer. The
    // interval starts after each picture is written, so the time that takes is added to it.
    co_await Shoot({fmt::format("{}-{:03}.png", name, number)});
    co_await RealSeconds(interval);
  }
}

Task<> Film(Arguments arguments) {
  // The film runs in tasks of the world and not of this line, so the script goes on at once.
  aside->Run(FilmForEver(arguments[0], NumberAt(arguments, 1)));
  co_return;
}

Task<> Record(Arguments arguments) {
  AudioListener::SetOutput(std::make_unique<AudioRecorder>(arguments[0]));
  co_return;
}

// Refuses a line that says too little, or a text without its quotes.
PlayScript::Word Taking(size_t least, size_t most, Task<> (*word)(Arguments)) {
  return [=](Arguments arguments) {
    // Thanks to this check the words may read their arguments by index. For until Board see you, 3
    // is more than 2, and the error says "It takes 1 or 2 arguments".
    if (arguments.size() < least || arguments.size() > most)
      throw std::invalid_argument("It takes " + std::to_string(least) +
                                  (most > least ? " or " + std::to_string(most) : "") +
                                  (most == 1 ? " argument" : " arguments"));
    return word(std::move(arguments));
  };
}

}  // namespace

bool Matches(const std::string& text, const std::string& wanted) {
  // Without slashes at both ends the whole text must be equal, while a pattern may fit anywhere in
  // it. A lone / is too short for a pattern and is taken as text.
  if (wanted.size() < 2 || !wanted.starts_with('/') || !wanted.ends_with('/'))
    return Plain(text) == Plain(wanted);
  UErrorCode error = U_ZERO_ERROR;
  icu::RegexMatcher matcher(icu::UnicodeString::fromUTF8(wanted.substr(1, wanted.size() - 2)), 0, error);
  if (U_FAILURE(error)) throw std::invalid_argument("This is no pattern");
  // Has a name because the matcher refers to it and makes no copy. Only the text gets ordinary
  // blanks, the pattern doesn't, so a pattern has to be written with those: /^\d \d+ co/ finds a
  // price with a non-breaking blank.
  const auto subject = icu::UnicodeString::fromUTF8(Plain(text));
  return matcher.reset(subject).find();
}

std::map<std::string, PlayScript::Word, std::less<>> PlayWords() {
  // restart and allow aren't here, as they change the script itself; its constructor adds them.
  return {{"until", Taking(1, 2, UntilShown)}, {"gone", Taking(1, 2, UntilGone)},
          {"within", Taking(2, 3, Within)},    {"time", Taking(0, 1, PrintTime)},
          {"expect", Taking(1, 2, Expect)},    {"tap", Taking(1, 1, Tap)},
          {"twice", Taking(1, 1, TapTwice)},   {"hold", Taking(2, 2, Hold)},
          {"drag", Taking(3, 3, Drag)},        {"key", Taking(1, 1, Key)},
          {"type", Taking(2, 2, Type)},        {"wait", Taking(1, 1, WaitFor)},
          {"pause", Taking(1, 1, Pause)},      {"call", Taking(2, 2, Call)},
          {"tree", Taking(0, 1, Tree)},        {"shot", Taking(1, 1, Shoot)},
          {"film", Taking(2, 2, Film)},        {"record", Taking(1, 1, Record)},
          {"screen", Taking(2, 2, Resize)}};
}

}  // namespace engine
