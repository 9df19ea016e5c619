#pragma once

#include <initializer_list>
#include <vector>

namespace backend {

// A text with which the client calls its player back, in the language of their device. Each serves once while
// the player is away, so a reminder that comes several times has several.
struct Reminder {
  struct Text {
    const char* title;
    const char* message;
  };
  const char* type;
  Text english, russian;
};

// Each feature makes its own known in its file:
//
//   static const Reminders reminders{{"duel_reminder", {"Title", "Text"}, {"Заголовок", "Текст"}}};
class Reminders {
 public:
  Reminders(std::initializer_list<Reminder> reminders) {
    List().insert(List().end(), reminders.begin(), reminders.end());
  }
  static const std::vector<Reminder>& All() { return List(); }

 private:
  static std::vector<Reminder>& List() {
    static std::vector<Reminder> reminders;
    return reminders;
  }
};

}  // namespace backend
