#pragma once

#include <string>

#include "engine/Event.h"

// What concerns the whole running game. Its services and settings are reached through ServiceProvider.
namespace app::GlobalComponents {

void ForceInit();  // starts the services

// Begins anew with the first scene: the screen fades, and a second later everything but the player's files is
// made again.
void ResetGame();
// Whoever covers the screen meanwhile, and whoever keeps a state that outlives the scenes.
engine::Event<>& OnResetBegin();
engine::Event<>& OnReset();

// Whether Duskwater may use Cobbleton's content where it has none of its own.
bool& ReflectDuskwaterSlotsAsCobbleton();

bool IsFB();  // the social network that this player is offered first
bool IsVk();
bool IsAndroid();
int AndroidVersion();  // 0 on other devices

// Measures how smoothly the game runs after a while; the tag says what the player does by then.
void TrackFPSForCurrentScene(const std::string& tag, double waitSeconds);
void UpdateCrashLogInfo();

}  // namespace app::GlobalComponents
