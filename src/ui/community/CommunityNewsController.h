#pragma once

#include "CommunityCommands.h"
#include "engine/Event.h"

namespace ui {

// Knows what is new on the game's page in the player's social network, and shows it.
class CommunityNewsController : public engine::Object {
 public:
  explicit CommunityNewsController(CommunityCommands& commands) : _commands(commands) {}

  bool HasNews() const;  // for a player of this level
  void GetSocialNews();  // from the server
  void ShowCommunityNews();

  engine::Event<> OnUpdate;

 private:
  void OnSocNewsClick(const SocialNewsItem& news);

  CommunityCommands& _commands;
  std::shared_ptr<const SocialNews> _socialNews;
};

}  // namespace ui
