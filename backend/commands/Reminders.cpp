/*
 * Hands the client its reminder texts in the player's language and keeps in the player's record
 * what comes back about them. The table below joins the common set through the Reminders
 * constructor at static initialisation, beside what other features add. ListTexts later reads from
 * that set what belongs to the game's project. NoteShown and NoteAccepted then write under
 * "reminders", and SetDevicePush stores a token beside it. The two paths at the end answer with a
 * fixed success and touch no record.
 */
#include "Reminders.h"

#include <vector>

#include "../Game.h"
#include "../Paths.h"

namespace backend {

// Texts of what is always there. The record's "reminders" holds which of all the player has come by
// ("accepted"), and how many they have been shown.
static const Reminders reminders{
    {"hourly_bonus_reminder",
     {"Your gift is ready (wrapped_present)",
      "{hourly_bonus:N0} {@hourly_bonus:coin,coins} wait for you in the lobby!"},
     {"Подарок готов (wrapped_present)",
      "{hourly_bonus:N0} {@hourly_bonus:монета,монеты,монет} ждут вас в лобби!"}},
    {"inactivity_reminder",
     {"The lamps are lit (glowing_star)", "The reels miss you. Come and give them a spin!"},
     {"Фонари горят (glowing_star)", "Барабаны скучают. Заходите покрутить!"}},
    {"inactivity_reminder",
     {"Your coins are getting cold (money_bag)", "Warm them up on your favourite slot."},
     {"Монеты скучают (money_bag)", "Согрейте их в любимом слоте."}},
    {"inactivity_reminder",
     {"Where have you been? (slot_machine)", "New gifts have come in since. Take a look!"},
     {"Давно вас не было (slot_machine)", "За это время накопились подарки. Загляните!"}},
    {"inactivity_reminder",
     {"We saved you a seat (glowing_star)", "Your slots stand as you left them."},
     {"Ваше место свободно (glowing_star)", "Слоты стоят так, как вы их оставили."}},
    {"inactivity_reminder",
     {"{user.firstName}, where are you?", "It isn't the same here without you (sparkling_heart)"},
     {"{user.firstName}, где же вы?", "Без вас здесь всё не то (sparkling_heart)"}},
    {"close_to_new_level_reminder",
     {"So close! (rocket)", "A few more spins to level {next_level}."},
     {"Совсем чуть-чуть! (rocket)", "Ещё несколько вращений до уровня {next_level}."}},
    {"close_to_new_slot_reminder",
     {"A new slot is near (slot_machine)", "The next level opens it for you."},
     {"Новый слот уже рядом (slot_machine)", "Он откроется на следующем уровне."}},
    {"inactive_slot_exists_reminder",
     {"Have you tried it yet?", "{slot_name} is open for you (slot_machine)"},
     {"Уже пробовали?", "Слот «{slot_name}» открыт для вас (slot_machine)"}},
    {"inactive_slot_exists_reminder",
     {"Something new to play", "{slot_name} still waits for your first spin."},
     {"Кое-что новое", "«{slot_name}» ждёт вашего первого вращения."}},
    {"last_spin_was_long_time_ago_reminder",
     {"Long time no spin (game_die)", "Luck likes to be visited now and then."},
     {"Давно не крутили (game_die)", "Удача любит, когда её навещают."}},
    {"last_spin_was_long_time_ago_reminder",
     {"The reels are rested", "And you? Time for a spin (thumbs_up_sign)"},
     {"Барабаны отдохнули", "А вы? Пора крутить (thumbs_up_sign)"}},
    {"leave_from_slot_on_free_spins_reminder",
     {"You left free spins behind!", "They are still yours. Play them out (sparkle)"},
     {"Остались бесплатные вращения!", "Они всё ещё ваши. Доиграйте их (sparkle)"}},
    {"loading_time_reminder",
     {"All is ready now", "Come in: your slots are waiting (slot_machine)"},
     {"Всё готово", "Заходите: слоты ждут вас (slot_machine)"}},
    {"loading_time_reminder",
     {"Try it once more?", "It is worth it: your coins are waiting."},
     {"Попробуем ещё раз?", "Оно того стоит: монеты ждут вас."}},
    {"you_can_spin_reminder",
     {"What a fortune (money_bag)", "{money:N0} {@money:coin,coins}: that makes many a spin."},
     {"Целое состояние (money_bag)", "{money:N0} {@money:монета,монеты,монет}: хватит на много вращений."}},
    {"vip_stat_bonus_ready",
     {"Your VIP coins are ready (gem_stone)", "They come anew each day. Don't leave them behind!"},
     {"Монеты VIP готовы (gem_stone)", "Они приходят каждый день. Не оставляйте их!"}},
    {"vip_stat_bonus_ready",
     {"Today's VIP coins have come (gem_stone)", "They are yours as soon as you are here."},
     {"Монеты VIP на сегодня пришли (gem_stone)", "Загляните, и они ваши."}},
    {"vip_stat_finish_reminder",
     {"Stay a VIP (gem_stone)", "Renew it now, and keep your daily coins and all the rest."},
     {"Оставайтесь VIP (gem_stone)", "Продлите сейчас: ежедневные монеты и всё остальное останутся с вами."}},
};

// An id isn't stored with its text but follows from its place in the list that Reminders::In
// returns. A text put in before others therefore shifts the ids of those behind it, while ids
// already kept under "accepted" stay as they are.
static Json::Object ListTexts(Call& call) {
  constexpr int firstId = 101;
  const bool isRussian = call.player.IsRussian();
  Json::Array texts;
  // In returns the vector by value, and the loop keeps it alive to its end, so the references
  // taken inside stay valid.
  for (const Reminder& reminder : Reminders::In(call.game.project)) {
    const Reminder::Text& text = isRussian ? reminder.russian : reminder.english;
    // The size is read before the new entry is in, so the first text gets 101 + 0 = 101 and the
    // third 101 + 2 = 103.
    texts.push_back(Json::Object{{"type", reminder.type},
                                 {"id", firstId + texts.size()},
                                 {"title", text.title},
                                 {"message", text.message}});
  }
  return {{"notifications", texts}};
}

// The entries of "data" are counted but not read: a report with three of them raises "shown" by 3,
// whatever they hold.
static Json::Object NoteShown(Call& call) {
  const size_t count = call.arguments["data"].Items().size();
  // An empty report leaves the record untouched instead of writing a sum that hasn't changed.
  if (count > 0)
    call.player.record["reminders"]["shown"] =
        call.player.record["reminders"]["shown"].Integer() + int64_t(count);
  return {};
}

// The list lives in the player's record, so it has a limit that the client can't push it past.
static Json::Object NoteAccepted(Call& call) {
  constexpr size_t mostKnown = 100;
  Json& accepted = call.player.record["reminders"]["accepted"];
  // The size is checked before the adding: with 99 ids one more goes in, with 100 the new one is
  // dropped. The client gets the same empty answer either way.
  if (accepted.Items().size() < mostKnown) accepted.Add(call.arguments["id"].Integer());
  return {};
}

// There is one field for the token, so of two devices the one that reported last is kept.
static Json::Object SetDevicePush(Call& call) {
  call.player.record["pushToken"] = call.TextToKeep("device_notify");
  return {};
}

// The visit isn't looked at, so the answer is the same for both paths and for whatever is posted
// to them.
static Page TakeStatistics(Visit&) { return {.body = R"({"status":"success"})", .type = "application/json"}; }

static const Commands commands{{"notification.configuration", ListTexts},
                               {"notification.stat.created", NoteShown},
                               {"notification.stat.accepted", NoteAccepted},
                               {"user.setDevicePush", SetDevicePush}};
static const Paths paths{{"POST", "/notify/stat", TakeStatistics}, {"POST", "/notify/clear", TakeStatistics}};

}  // namespace backend
