/*
 * Shows web pages as cards of the phone, one after another. Show starts Browse as a task, which
 * loads a page, picks title, text and links out of its HTML, and waits for a button. A link leads
 * to the next round, and any other answer ends the loop and raises Closed.
 */
#include "PhoneWebView.h"

#include <algorithm>
#include <regex>

#include "Phone.h"
#include "engine/World.h"
#include "engine/platform/Http.h"

namespace game {

using namespace engine;

bool PhoneWebView::Show(const std::string& address) {
  _browsing = _tasks.Run(Browse(address));
  return true;
}

// Stops Browse where it waits, so its last line isn't reached and Closed isn't raised.
void PhoneWebView::Hide() { _browsing.Stop(); }

// Their names and addresses, in their order.
static std::vector<std::pair<std::string, std::string>> FindLinks(const std::string& page) {
  // Finds only links with no other attribute and no element inside. The address is the first
  // group, the name the second.
  static const std::regex link("<a href=\"([^\"]*)\">([^<]*)</a>");
  std::vector<std::pair<std::string, std::string>> links;
  for (std::sregex_iterator found(page.begin(), page.end(), link), end; found != end; ++found)
    links.emplace_back((*found)[2], (*found)[1]);
  return links;
}

static std::string FindText(const std::string& page, const char* element) {
  std::smatch found;
  const std::regex pattern("<" + std::string(element) + ">([^<]*)");
  return std::regex_search(page, found, pattern) ? found[1].str() : "";
}

// A link without a host leads to the same one.
static std::string Resolve(const std::string& link, const std::string& page) {
  if (!link.starts_with('/')) return link;
  // The search starts behind the "//" so that it finds the slash that ends the host. Without one,
  // the whole address is kept.
  return page.substr(0, page.find('/', page.find("//") + 2)) + link;
}

Task<> PhoneWebView::Browse(std::string address) {
  constexpr double patience = 30;
  const std::string close = "Close";
  while (!address.empty()) {
    World::Current().Raise(Current().PageStarted, address);
    const HttpReply reply = co_await Http::Send({.address = address, .timeLimit = patience});
    // The address that the server names replaces the one asked for, since links without a host are
    // resolved against it.
    if (const auto page = reply.headers.find("content-location"); page != reply.headers.end())
      if (std::exchange(address, page->second) != address)
        World::Current().Raise(Current().PageStarted, address);
    co_await NextFrame();  // whoever has seen enough has hidden the view by now
    const std::string page = reply.body.substr(0, 10000);  // std::regex overflows the stack on a long text
    const auto links = FindLinks(page);
    Phone::Card card{.title = FindText(page, "title"), .text = FindText(page, "p")};
    if (!reply.IsGood()) card.text = reply.error;
    for (const auto& [name, link] : links) card.buttons.push_back(name);
    card.buttons.push_back(close);
    const std::string answer = co_await Phone::Show(card);
    const auto chosen = std::ranges::find(links, answer, &std::pair<std::string, std::string>::first);
    // "Close" matches no link, and the empty address ends the loop.
    address = chosen == links.end() ? "" : Resolve(chosen->second, address);
  }
  World::Current().Raise(Current().Closed);
}

}  // namespace game
