/*
 * Hands the component's sound to the background music of the audio player, and takes it back on
 * Stop. Playing runs as a task because it first waits for the services, while stopping acts at
 * once. Both choose by mainMusic between the music of the scene and the one that overrides it.
 */
#include "BackgroundMusicComponent.h"

#include "AudioPlayer.h"
#include "app/services/ServiceProvider.h"
#include "engine/TypeInfo.h"

namespace ui {

using namespace engine;

REGISTER(BackgroundMusicComponent)

void BackgroundMusicComponent::OnEnable() {
  if (playOnEnable) Play();
}

void BackgroundMusicComponent::Play() { Run(HandOver()); }

Task<> BackgroundMusicComponent::HandOver() {
  co_await app::ServiceProvider::WaitForInitialization();
  auto* player = AudioPlayer::GetPlayerInstance();
  if (!player) co_return;
  if (mainMusic)
    player->BackgroundMusic().SetBackGroundMusic(audioInfo.GetDescriptor(Channels::BackgroundMusic));
  else
    player->BackgroundMusic().PlayOverrideMusic(audioInfo.GetDescriptor(Channels::BackgroundOverrideMusic));
}

void BackgroundMusicComponent::Stop() {
  // A HandOver that still waits would otherwise start the music after it was stopped.
  StopTasks();
  auto* player = AudioPlayer::GetPlayerInstance();
  if (!player) return;
  if (mainMusic)
    player->BackgroundMusic().SetBackGroundMusic(std::nullopt);
  else
    player->BackgroundMusic().StopOverrideMusic();
}

}  // namespace ui
