#pragma once

#include <initializer_list>
#include <vector>

#include "../Projects.h"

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
  Reminders(std::initializer_list<Reminder> reminders,
            std::source_location where = std::source_location::current()) {
    for (const Reminder& reminder : reminders) All().Add(reminder, where);
  }
  static std::vector<Reminder> In(Project project) { return All().In(project); }

 private:
  static Added<Reminder>& All() {
    static Added<Reminder> reminders;
    return reminders;
  }
};

}  // namespace backend
