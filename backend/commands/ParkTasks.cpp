/*
 * Keeps the table of what two characters ask the player for, and works out from three marks per
 * task which of them are open. Reach marks a task as completed when its wish comes true, and
 * TakeAward pays for it and marks it as paid. IsNow derives the current stage from the paid marks,
 * so no stage number is stored that could disagree with them. The commands that change a mark
 * answer with the new list from DescribeTasks. As progress is kept by id and read in the table's
 * order, neither ids nor order can be changed freely.
 */
#include <algorithm>
#include <string>

#include "Park.h"

namespace backend::park {

static const OnlyIn projects{Project::Duskwater};

// What the park's characters ask for. Tasks come in stages: the next one comes once all of a stage have been
// paid for. The last stage are errands, which begin anew each time.
//
// record["park"]["tasks"] holds for each task, by its id, whether it "isSeen", "isCompleted" and "isPaid".

namespace {

struct Hero {
  int id;
  const char* persona;  // their picture
  Text name;
};
constexpr int tilda = 1, bram = 2;
// DescribeTasks sends a hero as a bare number; ListHeroes gives the picture and the name that
// belong to it.
constexpr Hero heroes[] = {{tilda, "manager_1", {"Tilda", "Тильда"}}, {bram, "manager_2", {"Bram", "Брам"}}};

// A row holds nothing that changes during play. The player's progress lies in the record, under
// the row's id.
struct Task {
  // The id is also the key in the player's record. With a new id a task would lose its marks:
  // players who were paid long ago would be asked again, and IsNow would take them back to its
  // stage.
  int id, stage, hero;
  Wish wish;
  // Its meaning depends on the wish: the 2 of task 4 is a slot, the 51 of task 2 a relic, and the
  // 11 of task 1 a find.
  int value;      // the number of what they wish for
  // Before the errands this is the sum itself, so task 1 pays 1'000. An errand of 30 pays 120 when
  // the player's scale is 4.
  int64_t coins;  // for an errand by the player's scale
  // Clients get "before" and "after" as the two descriptions, and "words" as the dialog that opens
  // the task.
  Text title, before, after, words;
};

// Each of them wants something that is found after it was asked for, whatever the player has by then.
constexpr int errands = 9;

// A slot's key comes with the relic of the slots before it, so who is asked to open one has the keys, or can
// get them. The first one is asked for together with that relic: its keys would open it unasked. Clients ask
// for leave to send notifications once the task 102 is paid.
constexpr Task tasks[] = {
    {.id = 1,
     .stage = 1,
     .hero = tilda,
     .wish = Wish::Find,
     .value = 11,
     .coins = 1'000,
     .title = {"A bow for the gate", "Лук для ворот"},
     .before = {"The lock's gate won't stay open. A strong bow would hold it.",
                "Ворота шлюза не держатся. Их удержал бы крепкий лук."},
     .after = {"It holds the gate like a spring!", "Теперь ворота держатся!"},
     .words = {"Good evening! I'm Tilda, and I keep these locks. My gate falls shut all the time, but with a "
               "strong bow it would stay open. Would you look for one?",
               "Добрый вечер! Я Тильда, смотрительница шлюзов. Мои ворота всё время захлопываются, но "
               "крепкий лук удержал бы их. Поищете?"}},
    {.id = 2,
     .stage = 2,
     .hero = tilda,
     .wish = Wish::Relic,
     .value = 51,
     .coins = 3'000,
     .title = {"The river's totem", "Тотем реки"},
     .before = {"Fill the drawer \"Camp\" with finds. A totem is hidden in it.",
                "Наполните находками ящик «Стоянка». В нём спрятан тотем."},
     .after = {"The river likes it: the water rises!", "Реке нравится: вода поднимается!"},
     .words = {"The old boatmen had a totem here, and the water always stood high. Fill my drawer with finds "
               "from the plains, and it will turn up.",
               "У старых лодочников здесь стоял тотем, и воды всегда хватало. Наполните мой ящик находками с "
               "равнин, и он отыщется."}},
    {.id = 3,
     .stage = 2,
     .hero = bram,
     .wish = Wish::Find,
     .value = 41,
     .coins = 1'500,
     .title = {"A whistle for the fog", "Свисток для тумана"},
     .before = {"Bram's horn is full of water. A whistle would do for the fog.",
                "Гудок Брама полон воды. В тумане пригодится свисток."},
     .after = {"Tweet! Nobody will run into my boat now.", "Фьють! Теперь на мою лодку никто не налетит."},
     .words = {"Ahoy! I'm Bram, and that's my barge. There's fog coming up, and my horn only gurgles. Have "
               "you got anything loud?",
               "Эй, на берегу! Я Брам, а это моя баржа. Идёт туман, а гудок только булькает. Нет ли чего "
               "погромче?"}},
    {.id = 4,
     .stage = 2,
     .hero = tilda,
     .wish = Wish::OpenSlot,
     .value = 2,
     .coins = 3'000,
     .title = {"Light in the next house", "Свет в соседнем доме"},
     .before = {"The next boathouse is dark. A full drawer of finds has its key.",
                "Соседний дом тёмен. Ключ от него — в полном ящике находок."},
     .after = {"There is light again. How it mirrors in the water!",
               "Там снова горит свет. Как он отражается в воде!"},
     .words = {"Look up there: the next boathouse. Nobody has lit its lamps for years. A silver key would "
               "open its lock.",
               "Посмотрите наверх: там ещё один лодочный дом. Его лампы не горели много лет. Шлюз откроет "
               "серебряный ключ."}},
    {.id = 5,
     .stage = 3,
     .hero = bram,
     .wish = Wish::Find,
     .value = 21,
     .coins = 3'000,
     .title = {"Eyes for the helmsman", "Глаза рулевого"},
     .before = {"Bram can't see the next bend. He needs a spyglass.",
                "Брам не видит поворота. Ему нужна подзорная труба."},
     .after = {"I can see my own nose with it! And the bend.", "Вижу даже собственный нос! И поворот."},
     .words = {"I've gone round that bend for twenty years, and I've hit the bank each time. What I need is "
               "a spyglass.",
               "Двадцать лет хожу этим поворотом и каждый раз задеваю берег. Мне бы подзорную трубу."}},
    {.id = 6,
     .stage = 4,
     .hero = tilda,
     .wish = Wish::Relic,
     .value = 52,
     .coins = 6'000,
     .title = {"A bell for the lock", "Колокол для шлюза"},
     .before = {"Fill the drawer \"Harbour\" with finds. A bell is hidden in it.",
                "Наполните находками ящик «Гавань». В нём спрятан колокол."},
     .after = {"Now the whole canal hears when I open.", "Теперь весь канал слышит, что я открываю."},
     .words = {"When a boat comes at night, I sleep. Don't laugh! A ship's bell would wake me up.",
               "Когда лодка приходит ночью, я сплю. Не смейтесь! Судовой колокол разбудил бы меня."}},
    {.id = 102,
     .stage = 5,
     .hero = tilda,
     .wish = Wish::OpenSlot,
     .value = 3,
     .coins = 10'000,
     .title = {"The house on the hill", "Дом на холме"},
     .before = {"Its lock wants a gold key. A full drawer of relics has one.",
                "Нужен золотой ключ. Он лежит в полном ящике реликвий."},
     .after = {"The whole canal is lit. Thank you!", "Весь канал освещён. Спасибо!"},
     .words = {"Only one house is dark now, the finest of all. Its lock is made of gold, and so is its key.",
               "Тёмным остался только один дом, самый красивый. Замок у него золотой, и ключ тоже."}},
    {.id = 103,
     .stage = 6,
     .hero = bram,
     .wish = Wish::Find,
     .value = 31,
     .coins = 5'000,
     .title = {"A hat for the captain", "Шляпа для капитана"},
     .before = {"Bram's hat has gone down the canal. One with a plume would suit him.",
                "Шапку Брама унесло течением. Ему пошла бы шляпа с пером."},
     .after = {"Do I look like a captain now? Don't answer!", "Теперь я похож на капитана? Не отвечайте!"},
     .words =
         {"The wind has taken my hat, and I saw it sail past the lock without me. They say that the house "
          "on the hill is full of hats.",
          "Ветер сорвал с меня шапку, и она ушла через шлюз без меня. Говорят, в доме на холме полно "
          "шляп."}},
    {.id = 104,
     .stage = 7,
     .hero = tilda,
     .wish = Wish::Relic,
     .value = 53,
     .coins = 8'000,
     .title = {"A crest for the gate", "Герб на ворота"},
     .before = {"Fill the drawer \"Guardroom\" with finds. A crest is hidden in it.",
                "Наполните находками ящик «Караульная». В нём спрятан герб."},
     .after = {"Every boat slows down to look at it!", "Каждая лодка замедляет ход, чтобы взглянуть!"},
     .words =
         {"All the houses are lit, and still the boats go by without a look. A golden crest over my gate "
          "would stop them.",
          "Все дома освещены, а лодки проходят мимо и не смотрят. Золотой герб над воротами их бы "
          "остановил."}},
    {.id = 105,
     .stage = 8,
     .hero = bram,
     .wish = Wish::Relic,
     .value = 54,
     .coins = 10'000,
     .title = {"The regatta's cup", "Кубок регаты"},
     .before = {"Fill the drawer \"Regatta\" with finds. The cup is hidden in it.",
                "Наполните находками ящик «Регата». В нём спрятан кубок."},
     .after = {"First! Well, I was the only one who came.", "Первое место! Правда, больше никто не приплыл."},
     .words = {"There's a race on Sunday, from lock to lock. I've got a barge and a plan. Only the cup is "
               "missing.",
               "В воскресенье гонка, от шлюза до шлюза. Баржа есть, план есть. Не хватает только кубка."}},
    {.id = 106,
     .stage = errands,
     .hero = tilda,
     .wish = Wish::Find,
     .value = 13,
     .coins = 30,
     .title = {"A new quill", "Новое перо"},
     .before = {"Tilda's quill is worn down. Another feather would do.",
                "Перо Тильды стёрлось. Подошло бы другое."},
     .after = {"Now I can write down every boat again!", "Теперь я снова могу записывать лодки!"},
     .words =
         {"I write down every boat that passes, and there are so many now! My quill won't last the week.",
          "Я записываю каждую лодку, а их теперь столько! Моего пера не хватит и на неделю."}},
    {.id = 107,
     .stage = errands,
     .hero = bram,
     .wish = Wish::Find,
     .value = 22,
     .coins = 30,
     .title = {"An anchor, please", "Якорь, пожалуйста"},
     .before = {"Bram has dropped his anchor. Without its rope.", "Брам бросил якорь. Без верёвки."},
     .after = {"This time I'll tie it on first.", "На этот раз сначала привяжу."},
     .words = {"I've dropped anchor, as one does. Then I saw the rope, and it was still on deck.",
               "Бросил я якорь, как положено. Смотрю, а верёвка-то на палубе."}},
    {.id = 108,
     .stage = errands,
     .hero = tilda,
     .wish = Wish::Find,
     .value = 35,
     .coins = 30,
     .title = {"One more lantern", "Ещё один фонарь"},
     .before = {"A lantern on the towpath has gone out. It needs another one.",
                "На тропе погас фонарь. Нужен другой."},
     .after = {"There! Nobody will step into the water tonight.", "Вот! Сегодня никто не шагнёт в воду."},
     .words = {"A lantern on the towpath has gone out, and the postman has stepped into the canal. Twice!",
               "На тропе погас фонарь, и почтальон шагнул в канал. Дважды!"}}};

// Counts the rows with each id while compiling. Two tasks with one id would share their marks, so
// that paying for one would settle the other, and Require would find just the first of them.
constexpr bool HaveNumbersOfTheirOwn() {
  return std::ranges::all_of(
      tasks, [](const Task& task) { return std::ranges::count(tasks, task.id, &Task::id) == 1; });
}
static_assert(HaveNumbersOfTheirOwn(), "Two tasks have the same number");
// IsNow takes the stage of the first unpaid row for the current one. If a row of stage 3 stood
// before one of stage 2, the player would get stage 3 while stage 2 is still unpaid. Rows of the
// same stage may stand in any order, which is then the order of the list that clients get.
static_assert(std::ranges::is_sorted(tasks, {}, &Task::stage), "A task stands behind a later stage");

// Clients get these strings as a task's "type", so they are part of the protocol. A further Wish
// needs a case here and in IsDone.
constexpr const char* NameOf(Wish wish) {
  switch (wish) {
    case Wish::Find:
      return "item1";
    case Wish::Relic:
      return "item2";
    case Wish::OpenSlot:
      return "openSlot";
  }
}

// Reads without changing the record. A task that the player hasn't met yet has no entry, and
// counts as neither seen, completed nor paid.
const Json& StateOf(const Player& player, const Task& task) {
  return player.record["park"]["tasks"][std::to_string(task.id)];
}
// Marks are turned on here one at a time, and setting one twice changes nothing. TakeAward turns
// an errand's marks off together, by removing its entry.
void Mark(Player& player, const Task& task, const char* what) {
  player.record["park"]["tasks"][std::to_string(task.id)][what] = true;
}
bool Is(const Player& player, const Task& task, const char* what) {
  return StateOf(player, task)[what].Truth();
}

// The tasks that the player has now are those of the first stage that isn't paid for.
bool IsNow(const Player& player, const Task& task) {
  // Completed isn't enough: a stage lasts until its coins have been fetched, even if all its
  // wishes have come true.
  const auto isOpen = [&](const Task& other) { return !Is(player, other, "isPaid"); };
  // The table is sorted by stage, so the first unpaid row belongs to the lowest unfinished stage.
  // With tasks 1 and 2 paid this finds task 3, and the stage is 2.
  const auto first = std::ranges::find_if(tasks, isOpen);
  // In that example tasks 3 and 4 are current: task 2 shares the stage but is paid, and task 5
  // belongs to stage 3. When all are paid there is no first row, and no task is current.
  return first != std::end(tasks) && first->stage == task.stage && isOpen(task);
}

// These are the tasks that an event can still complete. One that waits for its award is current,
// but no longer open.
bool IsOpenFor(const Player& player, const Task& task) {
  return IsNow(player, task) && !Is(player, task, "isCompleted");
}

// The reference points into the constant table and not into the player's record, so it stays valid
// while the callers change marks.
const Task& Require(Call& call, const Json& id) {
  const auto task = std::ranges::find(tasks, id.Integer(), &Task::id);
  // An unknown id, a paid task and one of a later stage are refused alike, so a client can't fetch
  // an award twice or ahead of its turn.
  if (task == std::end(tasks) || !IsNow(call.player, *task))
    throw CommandError(WrongRequest, "There is no such task now");
  return *task;
}

// Before it was asked for.
bool IsDone(const Player& player, const Task& task) {
  // Errands want something new. Without this line a player with five feathers in store would find
  // the errand for a feather completed as soon as it appears, round after round.
  if (task.stage == errands) return false;
  switch (task.wish) {
    case Wish::Find:
      // One in store is enough, and it isn't taken away from the player.
      return CountOf(player, task.value) > 0;
    case Wish::Relic:
      return HadRelic(player, task.value);
    case Wish::OpenSlot:
      return IsOpen(player, task.value);
  }
}

// The player is const here, so this just looks the scale up. Stages before the errands are
// multiplied by 1.
int64_t CoinsOf(const Player& player, const Task& task) {
  return task.coins * (task.stage == errands ? ToldScale(player, "errands") : 1);
}

// --- Commands

Json::Object ListHeroes(Call& call) {
  Json::Array all;
  for (const Hero& hero : heroes)
    all.push_back(
        Json::Object{{"id", hero.id}, {"persona", hero.persona}, {"name", hero.name.For(call.player)}});
  return {{"heroes", std::move(all)}};
}

Json::Object ListTasks(Call& call) { return {{"tasks", DescribeTasks(call)}}; }

// Pays for a completed task and moves the player on. The steps build on each other: the paid mark
// may end a stage, an ended last stage starts the errands again, and only then is it known which
// tasks are current and may be done already.
Json::Object TakeAward(Call& call) {
  const Task& task = Require(call, call.arguments["id"]);
  // Require lets through what is current, and that includes tasks whose wish hasn't come true yet.
  if (!Is(call.player, task, "isCompleted")) throw CommandError(WrongRequest, "The task isn't completed");
  Mark(call.player, task, "isPaid");
  call.player.Pay(CoinsOf(call.player, task));
  // True after the last errand of a round. Removing the three errands' entries makes them unpaid,
  // unseen and not completed, so stage 9 is current again. Without this no task would be left, and
  // the list would stay empty. The earlier stages keep their marks and aren't paid again.
  if (std::ranges::all_of(tasks, [&](const Task& each) { return Is(call.player, each, "isPaid"); }))
    for (const Task& errand : tasks)
      if (errand.stage == errands) call.player.record["park"]["tasks"].Remove(std::to_string(errand.id));
  // Reach completes nothing that isn't current, so what the player got before a stage began has to
  // be caught up on here. If slot 2 was opened during stage 1, task 4 is completed as soon as task
  // 1 is paid. Tasks still open from the same stage are looked at again, which does no harm.
  for (const Task& next : tasks)
    if (IsNow(call.player, next) && IsDone(call.player, next)) Mark(call.player, next, "isCompleted");
  return ListTasks(call);
}

// Turns "isNew" off in the lists that follow, and has no effect on the award. For an errand it
// lasts until the next round.
Json::Object Track(Call& call) {
  Mark(call.player, Require(call, call.arguments["id"]), "isSeen");
  return ListTasks(call);
}

// For testers: as if a quest had found what the task asks for.
Json::Object FinishForTesters(Call& call) {
  // The argument is called "taskId" here, but "id" in the players' commands.
  const Task& task = Require(call, call.arguments["taskId"]);
  if (task.wish != Wish::Find) throw CommandError(WrongRequest, "No quest finds that");
  // The player gets the item as well as the mark, as after a real find. A repeated call before the
  // award adds another item.
  AddItem(call.player, task.value);
  Mark(call.player, task, "isCompleted");
  return ListTasks(call);
}

const Commands forTesters{{{"y_slots.debug.finishTask", FinishForTesters}}, Commands::Needs::Tester};
const Commands commands{{"y_slots.heroes", ListHeroes},
                        {"y_slots.task.all", ListTasks},
                        {"y_slots.task.award", TakeAward},
                        {"y_slots.task.track", Track}};

}  // namespace

// Describes the current tasks in the table's order, including those that are completed and wait
// for their award. Texts are chosen for the player, so two players may get different words for the
// same task.
Json::Array DescribeTasks(Call& call) {
  // Comes before the loop because CoinsOf looks up the told scale under the same name, "errands".
  TellScale(call.player, "errands");
  Json::Array all;
  for (const Task& task : tasks) {
    const Player& player = call.player;
    if (!IsNow(player, task)) continue;
    all.push_back(Json::Object{{"id", task.id},
                               {"heroId", task.hero},
                               {"momentous", task.wish == Wish::OpenSlot},
                               {"title", task.title.For(player)},
                               {"desc_before", task.before.For(player)},
                               {"desc_after", task.after.For(player)},
                               {"dialog_before", task.words.For(player)},
                               {"isCompleted", Is(player, task, "isCompleted")},
                               {"isNew", !Is(player, task, "isSeen")},
                               {"rewardInCoins", CoinsOf(player, task)},
                               {"type", NameOf(task.wish)},
                               {"value", task.value}});
  }
  return all;
}

// Those who wish for this and haven't got it; none when nobody does.
static const Task* FindOpen(const Player& player, Wish wish, int id) {
  // Wish and value have to be compared together, since a slot and an item may have the same
  // number. If two open tasks of a stage wished for the same thing, the one that stands first
  // would be taken.
  const auto task = std::ranges::find_if(tasks, [&](const Task& each) {
    return each.wish == wish && each.value == id && IsOpenFor(player, each);
  });
  return task == std::end(tasks) ? nullptr : task;
}

// False once the task is completed, even while its award hasn't been fetched, and false for what a
// later stage will ask for.
bool IsWanted(const Player& player, int item) { return FindOpen(player, Wish::Find, item); }

// Completes the open task that this event fulfils, and returns its id, or 0 when nobody has asked;
// no task has the number 0. For find 11 in stage 1 that is 1, and a second find 11 gives 0. No
// coins are paid here: they wait for TakeAward.
int Reach(Call& call, Wish wish, int id) {
  const Task* const task = FindOpen(call.player, wish, id);
  if (!task) return 0;
  Mark(call.player, *task, "isCompleted");
  return task->id;
}

}  // namespace backend::park
