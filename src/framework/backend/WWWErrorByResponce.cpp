/*
 * Sorts error texts into kinds by the fragments they contain. A table in each world lists the
 * fragments for a kind; GetWWWErrorType searches it from the front, RegisterTrigger extends it,
 * and GetWWWErrorCommonText turns the kind into a message.
 */
#include "WWWErrorByResponce.h"

#include <algorithm>
#include <vector>

#include "engine/World.h"

namespace framework {

namespace {

struct Triggers {
  WWWErrorType type;
  std::vector<std::string> texts;
};

struct KnownErrors {
  // The order decides when a text fits several kinds: "HTTP error 404 Not Found" is HostNotFound,
  // as "404 Not" is tried before "HTTP error". Upper and lower case must match.
  std::vector<Triggers> triggers{
      {WWWErrorType::SQLSTATE, {"SQLSTATE"}},
      {WWWErrorType::BadBundle, {"Failed to decompress data for the AssetBundle"}},
      {WWWErrorType::HostNotFound, {"destination host", "with hostname", "specified hostname", "404 Not"}},
      {WWWErrorType::BadInternet,
       {"JSON parser returns null", "The network connection was lost", "java.io.EOFException",
        "java.net.SocketException", "The Internet connection appears to be off", "Unknown Error http",
        "Network is unreachable", "HTTP error", "java.net."}},
  };
};

}  // namespace

static const engine::PerWorld<KnownErrors> known;

WWWErrorType WWWErrorByResponce::GetWWWErrorType(std::string_view error) {
  for (const auto& [type, texts] : known->triggers)
    if (std::ranges::any_of(texts, [&](const auto& text) { return error.contains(text); })) return type;
  return WWWErrorType::Undefined;
}

std::string WWWErrorByResponce::GetWWWErrorCommonText(std::string_view error) {
  switch (GetWWWErrorType(error)) {
    case WWWErrorType::SQLSTATE:
      return "SQLSTATE";
    case WWWErrorType::BadInternet:
      return "Quality of Internet connection is poor.";
    case WWWErrorType::HostNotFound:
      return "Cannot connect to destination host";
    case WWWErrorType::BadBundle:
      return "Failed to decompress data for the AssetBundle.";
    default:
      return std::string(error);
  }
}

void WWWErrorByResponce::RegisterTrigger(WWWErrorType type, std::string_view trigger) {
  auto& triggers = known->triggers;
  auto found = std::ranges::find(triggers, type, &Triggers::type);
  // A kind without an entry, such as InvalidRequest at first, gets one at the end and is tried
  // last. The insertion may move the storage, so the iterator is taken anew.
  if (found == triggers.end()) found = triggers.insert(found, {type, {}});
  found->texts.emplace_back(trigger);
}

}  // namespace framework
