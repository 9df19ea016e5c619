#pragma once

#include <string>
#include <string_view>

#include "TutorialSpotlight.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/TouchItem.h"
#include "framework/texts/StringTemplate.h"
#include "ui/windows/WindowType.h"

namespace lobby {

// What tutorials are made of: their steps, and the questions after what has to be true before one starts. The
// object itself is the stage that shows the steps. Each tutorial has one, and all that a tutorial shows and
// holds goes with it.
//
// Buttons are meant by their tags. Words are a text's key, with values for its places.
class Tutor : public engine::Component {
 public:
  using Values = framework::StringTemplate::Parameters;

  // --- Steps

  // All is dark but one button, until the player taps it. A button that doesn't come is passed over.
  static engine::Task<> Tap(std::string tag, std::string words = "", Values values = {});
  // The same, where the words are about something else: that is lit, too, and they don't cover it.
  static engine::Task<> Tap(std::string tag, std::string words, Values values, std::string about);
  // All is dark until the player taps anywhere.
  static engine::Task<> Say(std::string words, Values values = {});
  // The same, but for something that the words are about. It has a collider.
  static engine::Task<> Explain(std::string tag, std::string words, Values values = {});
  // Points to a button and takes nothing away: whatever the player does ends it.
  enum class Sign { Tip, Glow };
  static engine::Task<> Point(std::string tag, Sign sign = Sign::Tip);
  static engine::Task<> Point(std::string tag, std::string words, Values values = {});
  // Brings a guide, who says the words of the steps that follow and leaves with the tutorial, if not before.
  // The template shows him as he stands in the screen's lower left corner.
  static engine::Task<> Enter(std::string figure);
  static engine::Task<> Leave();

  // --- Questions

  static bool IsIn(std::string_view scene);
  static bool IsQuiet();                           // no window is open or about to be, and no reel turns
  static bool IsOpen(ui::WindowType window);       // to ask before CanTap, which takes longer
  static bool CanTap(std::string_view tag);        // the button is there, and nothing lies over it
  static bool HasPlayed(std::string_view name);    // a tutorial, to its end, since this scene began
  static bool IsCompleted(std::string_view name);  // a tutorial; an error when there is none of that name
  static double IdleTime();                        // seconds since the player has touched this scene

  // --- The stage

  engine::Task<> Fade();  // while the player can go on
  bool IsPointing() const { return _isPointing; }

  engine::Ref<TutorialSpotlight> spotlight;
  engine::Ref<engine::SceneObject> arrow;
  engine::Ref<engine::SpriteRenderer> glow, bubble;
  engine::Ref<engine::TextMesh> text;
  engine::Ref<engine::SceneObject> next, tip;  // of the bubble: a tap anywhere leads on; the guide speaks

  void OnCreate() override;
  void OnUpdate() override;
  void OnLateUpdate() override;
  DESCRIBE(Tutor, (Component), spotlight, arrow, glow, bubble, text, next, tip)

 private:
  engine::Task<> WaitForTap(std::string tag, std::string words, std::string about);
  engine::Task<> WaitForAnyTap(std::string words, std::string tag = "");
  engine::Task<> WaitForAnything(std::string tag, Sign sign, std::string words = "");
  engine::Task<> BringGuide(std::string figure);
  engine::Task<> SendGuideAway();
  engine::Task<> HoldUntilGuideLeft();
  engine::Task<> CutShort();

  void Hold();   // the screen and the back key
  void LetGo();  // and hides what a step has shown
  void Darken(engine::SceneObject* lit = nullptr, engine::SceneObject* about = nullptr);
  void Speak(const std::string& words);
  engine::Vector2 PlaceSigns(const engine::Rect& meant, const engine::Rect& view, engine::Vector2 words);
  engine::Rect PlaceGuide(const engine::Rect& meant, const engine::Rect& view);

  engine::Ref<engine::DarkCover> _cover;
  float _fullDarkness = 0;
  bool _isDark = false, _isPointing = false;
  engine::Ref<engine::SceneObject> _meant;  // what the step is about
  engine::Connection _backKey;
  engine::Ref<engine::SceneObject> _guide;
  float _guideWay = 0;  // 1 once he stands there
  bool _isGuideRight = false, _isGuideLeaving = false;
  engine::Ref<engine::SceneObject> _about;  // of the words, unless it is what is meant
};

}  // namespace lobby
