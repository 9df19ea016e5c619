/*
 * Names the scenes that code must recognize and groups them, with checks that compare whole names,
 * case included. The checks are constexpr, so they also work at compile time.
 */
#pragma once

#include <algorithm>
#include <array>
#include <string_view>

// The scenes that code must know by name.
namespace app::GameConstants {

inline constexpr std::string_view LOBBY = "Lobby";
inline constexpr std::string_view LOBBY_MAP_X = "LobbyMap-X";
inline constexpr std::string_view VIP_LOBBY = "VIPLobby";
inline constexpr std::string_view LOBBY_Y = "ParkScene";

// Leaves out "VIPLobby", which IsLobby adds: code that goes through this list itself doesn't see
// it.
inline constexpr std::array<std::string_view, 4> LobbySceneNames{"Lobby", "Lobby-X", "LobbyMap-X",
                                                                 "ParkScene"};
inline constexpr std::array<std::string_view, 3> LoadingSceneNames{"Loading", "Loading-X", "Loading-Y"};
// The loading scenes and the start scenes together. "Start" is in here, but IsLoadingScene is
// false for it.
inline constexpr std::array<std::string_view, 6> InitialSceneNames{"Loading", "Loading-X", "Loading-Y",
                                                                   "Start",   "Start-X",   "Start-Y"};

// Where the player chooses what to play.
constexpr bool IsLobby(std::string_view sceneName) {
  return sceneName == VIP_LOBBY || std::ranges::count(LobbySceneNames, sceneName) > 0;
}
constexpr bool IsLoadingScene(std::string_view sceneName) {
  return std::ranges::count(LoadingSceneNames, sceneName) > 0;
}

}  // namespace app::GameConstants
