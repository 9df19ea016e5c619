/*
 * Checks the default and the bans for pairs of recommended and configured networks, and then the
 * choice by locale with the settings from the content folder.
 */
#include <gtest/gtest.h>

#include "SNManager.h"
#include "engine/TestWorld.h"
#include "engine/platform/Files.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocaleProviderResource.h"

namespace social {
namespace {

using enum app::SocialNetworkNames;

TEST(SNManagerTest, ThePlayerIsOfferedTheNetworksOfTheirPartOfTheWorld) {
  engine::TestWorld world;
  world.assets.Mount("", engine::OpenFolder("content"));
  SNManager settings;
  // Keeps the locale out of the table, so that inSettings alone gives the first default.
  settings.autoSelect = false;
  const struct {
    std::optional<app::SocialNetworkNames> recommended;
    app::SocialNetworkNames inSettings, defaultNetwork;
    std::set<app::SocialNetworkNames> banned;
  } cases[] = {{{}, FB, FB, {OK, VK}},
               {FB, FB, FB, {OK, VK}},
               {VK, VK, VK, {FB}},
               {OK, FB, VK, {FB}},  // the one in the settings can't be had
               {{}, VK, FB, {OK, VK}}};
  // In the last row VK is configured but banned for want of a recommendation, so FB takes its
  // place.
  for (const auto& [recommended, inSettings, defaultNetwork, banned] : cases) {
    settings.socialNetwork = inSettings;
    const auto choice = settings.ChooseFor({.isLoggedIn = {}, .recommendedNetwork = recommended});
    EXPECT_EQ(choice.defaultNetwork, defaultNetwork);
    EXPECT_EQ(choice.bannedNetworks, banned);
  }
  world.assets.Find<framework::LocaleProviderResource>("Texts")->Initialize();
  framework::Locale::SwitchLocale("ru");
  // Current() finds the mounted asset, so the local settings with autoSelect off have no say here.
  EXPECT_EQ(SNManager::Current().DetectCurrentNetwork(), VK);
}

}  // namespace
}  // namespace social
