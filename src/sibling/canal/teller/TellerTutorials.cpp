/*
 * Registers two tutorials, one that leads to the fortune teller's button and one that points at
 * the button for asking her. Each can start only while the next prediction can be paid for.
 */
#include "DwFortuneTeller.h"
#include "DwPredictionsWindow.h"
#include "lobby/tutorial/Tutor.h"
#include "lobby/tutorial/Tutorial.h"
#include "sibling/canal/map/FirstSteps.h"

namespace sibling::canal {

using engine::Task;
using lobby::AddTutorial;
using lobby::Tutor;

static constexpr auto openTeller = "zoltarOpenButton", ask = "zoltar.collect";

// Also false while no state is running, so neither starts before the server has told.
static bool CanAsk() { return DwFortuneTeller::Current().CanMadeNextPrediction(); }

static Task<> ShowTeller() { return Tutor::Tap(openTeller, "ET_TUT_PREDICT_OPEN_WND"); }
// Its tap leads to the booth, and the open window is what the second tutorial waits for.
static const AddTutorial goAndPredict{
    {.name = "goAndPredict",
     .canStart = [] { return FirstSteps::IsRoomForMore() && CanAsk() && Tutor::CanTap(openTeller); },
     .play = ShowTeller}};

// Who finds the way there alone needn't be shown it any more.
static Task<> ShowPrediction() { return Tutor::Tap(ask, "ET_TUT_PREDICT_DO_PREDICT"); }
static const AddTutorial predict{
    {.name = "zoltarPredictWnd",
     .canStart = [] { return Tutor::IsOpen(DwPredictionsWindow::type) && CanAsk() && Tutor::CanTap(ask); },
     .play = ShowPrediction,
     .completes = {"goAndPredict", "zoltarPredictWnd"}}};

}  // namespace sibling::canal
