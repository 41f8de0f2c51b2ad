/*
 * Checks what a player gets to read and when: toasts, messages, reminders, the notice of a lost
 * connection and overlays. The tests start a game with its manager, trigger notices through the
 * shared handlers, let simulated seconds pass and read the labels of the views. The seconds
 * between the checks are chosen around how long each notice stays, so a change to those times in
 * the views can fail a test without any change in the order of the notices.
 */
#include "core/defines/MLEventData.h"
#include "core/defines/SceneDefines.h"
#include "core/timers/TimerManager.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "engine/time/GameSpeed.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "tests/TestGame.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/CommonUIHandler.h"
#include "ui/notices/SpecialCasePopup.h"
#include "ui/notices/ToastView.h"
#include "user/manager/GameManager.h"
#include "user/notifications/MobileNotificationManager.h"

#include <gtest/gtest.h>

using namespace Orvel::UI;

namespace
{
// Lives on when its scene ends.
class KeptOverlay : public AbstractResuableUI
{
    REFLECTED(KeptOverlay);

public:
    KeptOverlay() { m_CanExistInDifferentScenes = true; }
};

class Notices : public GameTest
{
protected:
    Notices()
        : GameTest({ .start = Start::Manager })
    {}
};
}

REFLECT(KeptOverlay)
{
    Base<AbstractResuableUI>();
}

TEST_F(Notices, AToastWaitsForItsTurnAndIsSaidOnce)
{
    ToastView* toast = ResuableUIContainer::Show<ToastView>();
    // Each text comes twice, differing only in case. The repeats are dropped, so two toasts are
    // left of the four messages.
    for (const char* message : { "Name saved", "NAME SAVED", "New captain", "new captain" })
        toast->UpdateMessage(message);

    const auto getWords = [toast] { return toast->GetGameObject().GetBelow<Text>(true)->GetText(); };
    // The checks fall at 1, 3.5 and 6 s: the first toast must have given way by the second check,
    // and the second must be gone by the third.
    RunSeconds(1);
    EXPECT_EQ(getWords(), "Name saved");
    RunSeconds(2.5f);
    EXPECT_EQ(getWords(), "New captain");
    RunSeconds(2.5f);
    EXPECT_FALSE(ResuableUIContainer::GetIsShown<ToastView>());
}

TEST_F(Notices, ALongWarningIsntTappedAwayBeforeItIsRead)
{
    // Shows a message, waits, taps the middle of the screen and tells whether the message is still
    // there. It leaves the view as it is, so what one call shows can still be up in the next.
    const auto getStaysAfterTap = [this](const char* message, float seconds) {
        CommonUIHandler::Instance().ShowMessage(message, false);
        RunSeconds(seconds);
        Input::Get().Add(InputEvents::PointerDown{ 1, { 960, 540 } });
        Input::Get().Add(InputEvents::PointerUp{ 1, { 960, 540 } });
        RunSeconds(0.1f);
        return ResuableUIContainer::GetIsShown<MessageView>();
    };
    const char* warning = "TWO EXTRAS (WIDES/NO BALLS) BOWLED, NEXT EXTRA WOULD RESULT IN FORCED FORFEITURE";
    EXPECT_FALSE(getStaysAfterTap("Name saved", 3));
    // A tap after 4 s leaves the long warning up, though 3 s were enough for the short text. The
    // last call thus starts with the warning still on screen.
    EXPECT_TRUE(getStaysAfterTap(warning, 4));
    EXPECT_FALSE(getStaysAfterTap(warning, 7));
}

// Such as that the server can't be reached, which is worth more than what follows. In a match, the latest warning counts.
TEST_F(Notices, MessagesOfTheMenusWaitUntilTheOneBeforeIsRead)
{
    const auto show = [](const char* message, bool isInMatch = false) {
        CommonUIHandler::Instance().ShowMessage(message, isInMatch);
    };
    const auto getWords = [](MessageView* view) {
        // A view that isn't active counts as saying nothing, whatever its label still holds.
        return view->GetGameObject().GetIsActive() ? view->GetGameObject().GetBelow<Text>(true)->GetText() : "";
    };
    const auto getMenus = [&] { return getWords(ResuableUIContainer::Get<MessageView>()); };

    for (const char* message : { "Name saved", "Friend added", "Name saved", "Friend added", "Your opponent has left" })
        show(message);
    EXPECT_EQ(getMenus(), "Name saved");
    RunSeconds(3);
    EXPECT_EQ(getMenus(), "Friend added");
    show("Invitation accepted");
    // Drops the message on screen and those still waiting, such as the opponent's leaving, but
    // keeps the one shown last. That one appears without a frame being run.
    CommonUIHandler::Instance().HideEarlierMessage();
    EXPECT_EQ(getMenus(), "Invitation accepted") << "what has begun now has nothing to do with the others";
    RunSeconds(11);
    EXPECT_EQ(getMenus(), "");

    for (const char* change : { "ASHA REMOVED FROM SQUAD", "BENO REMOVED FROM SQUAD", "CHITRA REMOVED FROM SQUAD" })
    {
        RunSeconds(1);
        // Only a second has passed since the message before, yet this one replaces it at once
        // instead of queueing. It must be up by the time the call returns, as no frame runs before
        // the check.
        GameManager::Instance()->showToastOnUiThread(change, false);
        EXPECT_EQ(getMenus(), change) << "the player has gone on";
    }

    for (const char* message : { "One more extra", "Free hit" })
        show(message, true);
    EXPECT_EQ(getWords(ResuableUIContainer::Get<InGameMessageView>()), "Free hit");
}

TEST_F(Notices, RemindersWaitForTheEndOfTheMatchAndComeOneByOne)
{
    int reminders = 0;
    // The event is static and outlives the test, while the handler refers to a local counter. It
    // therefore has to be removed at the end.
    MobileNotificationManager::LocalNotificationDelivered.Add(this, [&](const PendingNotification&) { ++reminders; });

    const std::string match(Defines::GetSceneName(Defines::SceneID::GAMEPLAY));
    Scenes::Get().Register(match, [] {});
    Scenes::Get().LoadOnTop(match);
    MobileNotificationManager::Instance().RemindLater(1, "A card pack is ready to open!", 1);
    MobileNotificationManager::Instance().RemindLater(2, "Your next free prize is ready!", 1);
    // Both reminders are due after 1 s, but the match holds them back. Once its scene is unloaded,
    // one comes within a second and the other within four more, so they are never delivered
    // together.
    RunSeconds(2);
    EXPECT_EQ(reminders, 0);
    Scenes::Get().Unload(match);
    RunSeconds(1);
    EXPECT_EQ(reminders, 1);
    RunSeconds(4);
    EXPECT_EQ(reminders, 2);
    MobileNotificationManager::LocalNotificationDelivered.RemoveAll(this);
}

// There the pack was opened, whose countdown is missing now, and the free spin used once more.
TEST_F(Notices, RemindersKnowWhatAnotherDeviceHasDoneSince)
{
    using enum TimerManager::eUnitType;
    std::vector<int> reminders;
    MobileNotificationManager::LocalNotificationDelivered.Add(
        this, [&](const PendingNotification& one) { reminders.push_back(one.id.value()); });
    const std::array timers{ "Pack", "Spin", "Prize" };
    // The index serves as the reminder's id: 0 for Pack, 1 for Spin, 2 for Prize. Each reminder is
    // due in 20 s and tied to the timer of the same name.
    for (int i = 0; i < std::ssize(timers); ++i)
    {
        GetManager().GetTimerManager().RegisterTimeEvent(timers[i], {}, SECONDS, 20);
        MobileNotificationManager::Instance().RemindLater(i, "It is ready!", 20, timers[i]);
    }
    GetManager().GetTimerManager().RemoveTimerForKey("Pack", true);
    GetManager().GetTimerManager().RegisterTimeEvent("Spin", {}, SECONDS, 60, true);
    Restart();
    MobileNotificationManager::Instance();
    // After 40 s only Prize has come, as Spin's timer now runs for 60 s. It follows by 70 s, and
    // Pack never does, since its timer was removed.
    RunSeconds(40);
    EXPECT_EQ(reminders, std::vector{ 2 });
    RunSeconds(30);
    EXPECT_EQ(reminders, (std::vector{ 2, 1 }));
    MobileNotificationManager::LocalNotificationDelivered.RemoveAll(this);
}

TEST_F(Notices, TheConnectionNeverEndsThePlayersOwnPause)
{
    CommonUIHandler& handler = CommonUIHandler::Instance();

    const std::string text = "CONNECTION LOST";
    MLEventData       lost;
    MLEventData       back;
    lost.Parameters[MLManagerEvents::kClientDisconnected] = text;
    back.Parameters[MLManagerEvents::kPlayerEnteredRoom]  = {};
    // A scale other than 1 shows that the earlier speed is brought back, not just the normal one.
    GameSpeed::Get().SetTimeScale(2);
    handler.OnMLEvent(lost);
    // If the handler kept the current scale each time, this second call would store 0 and the game
    // would stay frozen after the connection is back.
    handler.OnMLEvent(lost);  // its texts change while it lasts
    EXPECT_EQ(Clock::Get().GetScale(), 0);
    handler.OnMLEvent(back);
    EXPECT_EQ(Clock::Get().GetScale(), 2);

    handler.OnMLEvent(lost);
    // The player pauses while the connection is lost, so its return must leave the scale at 0.
    handler.isGamePaused = true;
    handler.OnMLEvent(back);
    EXPECT_EQ(Clock::Get().GetScale(), 0);
}

TEST_F(Notices, OverlaysOutliveTheirSceneOnlyIfTheyMay)
{
    for (const char* scene : { "First", "Second" })
        Scenes::Get().Register(scene, [] {});
    Scenes::Get().Load("First");
    RunSeconds(0.1f);
    // Handles, because the scene change may destroy the views: a handle turns false along with its
    // object, where a plain pointer would dangle.
    const Handle<KeptOverlay>   kept = ResuableUIContainer::Show<KeptOverlay>();
    const Handle<InfoPopupView> left = ResuableUIContainer::Show<InfoPopupView>();
    ResuableUIContainer::Hide<KeptOverlay>();

    Scenes::Get().Load("Second");
    RunSeconds(0.1f);
    EXPECT_FALSE(left);
    ASSERT_TRUE(kept);
    // The overlay has survived the change of scene, so the same object is shown again instead of a
    // new one.
    EXPECT_EQ(ResuableUIContainer::Show<KeptOverlay>(), kept.Get());
    EXPECT_TRUE(kept.Get()->GetGameObject().GetIsActiveInScene());  // hidden ones don't count as shown
    EXPECT_TRUE(ResuableUIContainer::Show<InfoPopupView>()->GetGameObject().GetIsActiveInScene());
}

TEST_F(Notices, AnOverlaysButtonsLookAsItsCallerSays)
{
    KeptOverlay* overlay = ResuableUIContainer::Show<KeptOverlay>();
    const auto   add     = [&](const char* words) {
        GameObject& button = GameObject::Create(words, &overlay->GetGameObject());
        button.Add<Button>();
        Text& label = GameObject::Create("Label", &button).Add<Text>();
        label.SetText(words);
        return &label;
    };
    const Text *yes = add("Yes"), *no = add("No");
    // Buttons count from 0 in the order they were added, so 1 is "No". An index past the last
    // button, such as 2 here, changes nothing.
    overlay->SetButtonText(1, "Never");
    overlay->SetButtonTextColor(1, { 1, 0, 0, 1 });
    overlay->SetButtonText(2, "There is no third one");
    EXPECT_EQ(yes->GetText() + no->GetText(), "YesNever");
    EXPECT_EQ(no->GetColor(), (Color{ 1, 0, 0, 1 }));
    EXPECT_NE(yes->GetColor(), no->GetColor());
}
