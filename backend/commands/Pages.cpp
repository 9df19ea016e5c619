/*
 * Answers GET requests for the game's outside links with small HTML pages. Show looks the path up
 * in a fixed table and Write wraps the title and text found there in one common layout; a path
 * that isn't in the table gets the same layout with status 404.
 */
#include <functional>
#include <map>

#include "../Paths.h"

namespace backend {

namespace {

// What the game's buttons open in a browser, where the real pages would be.
struct Text {
  // Both strings go into the HTML as they are, so a character such as < or & has to be written
  // here as an entity.
  const char* title;
  const char* text;
};

}  // namespace

static Page Write(const Text& text) {
  // The first piece is made a std::string because two plain literals or pointers can't be joined
  // with +.
  return {.body = std::string("<!doctype html><meta charset=\"utf-8\"><meta name=\"viewport\" ") +
                  "content=\"width=device-width\"><title>" + text.title +
                  "</title><style>body{font:1.2em sans-serif;max-width:30em;margin:15vh auto;padding:1em;"
                  "color:#fff1cf;background:#3a1d12}</style><h1>" +
                  text.title + "</h1><p>" + text.text + "</p>"};
}

static Page Show(Visit& visit) {
  static constexpr Text community{"Community",
                                  "Players meet here, and the first to know of a new slot do so here."};
  static constexpr Text store{"Store", "The game and its updates are here."};
  static constexpr Text rate{"Rate the game", "Tell other players how you like it."};
  static constexpr Text invite{"Play with your friends", "You have been invited to a spin or two."};
  // Built once, on the first visit. Paths must match exactly, so "/pages/" with a slash at its end
  // is not "/pages" and gets the 404 page. The language, too, is chosen by the path alone.
  static const std::map<std::string, Text, std::less<>> pages{
      {"/pages", {"Slots", "Thank you for playing."}},
      {"/pages/community-fb", community},
      {"/pages/community-vk", community},
      {"/pages/community-ok", community},
      {"/pages/store-android", store},
      {"/pages/store-ios", store},
      {"/pages/rate-android", rate},
      {"/pages/rate-ios", rate},
      {"/pages/invite-fb", invite},
      {"/pages/invite-vk", invite},
      {"/pages/invite-ok", invite},
      {"/pages/games-vk", {"Games", "There are more games than this one, they say."}},
      {"/pages/support", {"Support", "Tell us what went wrong, and we will put it right."}},
      {"/pages/support-ru", {"Поддержка", "Расскажите, что пошло не так, и мы всё исправим."}},
      {"/pages/privacy", {"Privacy", "What you play stays on this machine."}},
      {"/pages/privacy-ru", {"Конфиденциальность", "Всё, во что вы играете, остаётся на этом компьютере."}},
      {"/delete",
       {"Delete your account", "This server can't do it. Its players are kept on this machine only."}}};
  const auto page = pages.find(visit.path);
  if (page != pages.end()) return Write(page->second);
  Page missing = Write({"No such page", "The game doesn't lead here."});
  missing.status = 404;
  return missing;
}

// The first pattern also takes unknown paths below /pages, so that Show can answer them with its
// own page.
static const Paths paths{{"GET", "/pages(/.*)?", Show}, {"GET", "/delete", Show}};

}  // namespace backend
