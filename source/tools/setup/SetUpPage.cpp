/*
 * Opens the real set-up screens with invented data, so that they can be tried without a
 * tournament. Enter fills a TournamentEntry and switches to UIMatchSettings; the entry's callbacks
 * lead on to ShowFixture and the choice of a stadium, or back to this page. The other methods add
 * money or show a single header or popup.
 */
#include "tools/setup/SetUpPage.h"

#include "core/defines/ItemAttributes.h"
#include "core/defines/MatchDefines.h"
#include "core/defines/MatchSettings.h"
#include "core/defines/Wallet.h"
#include "data/tables/GameDataReader.h"
#include "engine/Handle.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "setup/options/UIMatchSettings.h"
#include "setup/options/UIStadiumSelection.h"
#include "ui/kv/NotCurrencyPopup.h"
#include "ui/kv/UiScreenManager.h"
#include "user/bars/SinglePlayerDetailsView.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserWallet.h"

REFLECT(SetUpPage)
{
    Base<Orvel::UI::AnimatableState>();
    METHOD(EnterTournament);
    METHOD(BeginTour);
    METHOD(GiveMoney);
    METHOD(ShowChallengeHeader);
    METHOD(ShowSyncFailure);
}

void SetUpPage::OnInitialize()
{
    GameManager::Instance()->SetMatchKind({ .gameMode = Defines::GameMode::TOURNAMENT });
    GameDataReader::Instance().LoadData();
}

void SetUpPage::Enter(bool isTour)
{
    // The callbacks keep a pointer to this page, so it must live as long as the entry can call
    // them.
    TournamentEntry entry{ .teams     = { 1, 2, 3, 4, 5, 6 },
                           .tickets   = ItemAttributes{ .type = ItemType::Wallet, .subType = "Tickets", .value = 25 },
                           .onEntered = [this](const TournamentChoice& choice) { ShowFixture(choice.team, choice.settings); },
                           .onBack = [this] { GetStateMachine()->SwitchState<SetUpPage>(); } };
    // A tour offers formats, but neither custom difficulty nor the ground page; a tournament is
    // the reverse.
    entry.features.hasFormats          = isTour;
    entry.features.hasCustomDifficulty = !isTour;
    entry.features.hasGroundPage       = !isTour;
    // The screen gets its entry before the switch, so it has the data when it opens.
    GetStateMachine()->GetStateOfType<UIMatchSettings>()->SetTournament(std::move(entry));
    GetStateMachine()->SwitchState<UIMatchSettings>();
}

void SetUpPage::ShowFixture(int team, const MatchSettings& settings)
{
    // The opponent is fixed as team 0, which isn't in the entry's list of 1 to 6.
    GetStateMachine()->GetStateOfType<UIStadiumSelection>()->SetFixture(
        { .userTeam = team, .opponentTeam = 0, .settings = settings, .offersPitch = true });
    GetStateMachine()->SwitchState<UIStadiumSelection>();
}

void SetUpPage::GiveMoney()
{
    GameManager::Instance()->GetUserWallet().Add(Wallet::Coins, 500);
    GameManager::Instance()->GetUserWallet().Add(Wallet::Tickets, 25);
}

void SetUpPage::ShowChallengeHeader()
{
    GetGameObject().GetBelow<Orvel::UI::SinglePlayerDetailsView>()->InitUIForChallengeMode("CHALLENGE TIER 2", 14);
}

void SetUpPage::ShowSyncFailure()
{
    constexpr float SecondsOfSyncing = 1.5f;

    kv::UiDialog*                  dialog = kv::UiScreenManager::Instance().ShowPopup("PfNotCurrencyPopup", {}, true);
    const Handle<NotCurrencyPopup> popup  = dialog->GetComponent<NotCurrencyPopup>();
    popup.Get()->ShowSyncingOnly(true, "KEY_LOADING_SYNCING_POPUP_TITLE");
    Scheduler::Get().AfterReal(SecondsOfSyncing, [popup] {
        // The popup can be closed during the 1.5 seconds. The handle then tests false, where a
        // plain pointer would dangle.
        if (!popup)
            return;
        popup.Get()->SetIcon(
            { "KEY_ERROR_SYNCING_POPUP_TITLE", "KEY_ERROR_SYNCING_POPUP_INFO", "KEY_EXIT", "KEY_RETRY", "wifi" });
        popup.Get()->ShowWholeDialogue();
    });
}
