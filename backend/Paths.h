#pragma once

#include <initializer_list>
#include <map>
#include <string>
#include <vector>

#include "Player.h"

namespace backend {

class Game;

// Somebody asks for a page, a picture, or anything else that is no command. What the answer changes on the
// player is saved.
struct Visit {
  Game& game;
  const std::string& path;
  const std::multimap<std::string, std::string>& parameters;  // what stands behind the "?" of the address
  const std::string& body;
  Player player = {};  // whose session it is; an empty record when none came along
  Moment now = 0;      // by the clock of the client that was last heard

  std::string Parameter(const std::string& name) const {
    const auto parameter = parameters.find(name);
    return parameter == parameters.end() ? "" : parameter->second;
  }
};

struct Page {
  std::string body;
  std::string type = "text/html; charset=utf-8";
  int status = 200;
  std::string redirect = "";  // the address to go on to
};

// Makes a feature's web paths known, as Commands does with its commands; stands in the same file:
//
//   static const Paths paths{{"GET", "/phone/store", ListProducts},
//                            {"GET", "/people/[0-9]+\\.png", Portrait}};
//
// A path is a regular expression for the whole path. Switches name it as it stands here:
// "fail /phone/store 500".
class Paths {
 public:
  using Answer = Page (*)(Visit& visit);
  struct Path {
    std::string method;  // GET or POST
    std::string path;
    Answer answer;
  };

  Paths(std::initializer_list<Path> paths);
  static const std::vector<Path>& All();
};

}  // namespace backend
