/*
 * Keeps the player's name, level, experience, energy and badges in a menu's top bar up to date.
 * While it is enabled, the bar listens to the wallet and the accounts, and redraws the part that a
 * change concerns. Fields may be absent, since a bar can consist of fewer parts. The number of new
 * messages is shared by all bars, so one that is enabled later shows it as well. The counters'
 * buttons lead on to the store or another screen.
 */
#include "user/bars/UiTopBar.h"

#include "core/defines/KitBagItems.h"
#include "core/settings/Settings.h"
#include "data/tables/GameDataReader.h"
#include "engine/reflection/Reflect.h"
#include "engine/reflection/Type.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"
#include "ui/guide/GuidedTour.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/bars/StoreEntry.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

#include <fmt/format.h>

REFLECT(UiTopBar)
{
    OPTIONAL_FIELD(m_PlayerName);
    OPTIONAL_FIELD(m_PlayerLevel);
    OPTIONAL_FIELD(m_PlayerXP);
    OPTIONAL_FIELD(m_LevelFill);
    OPTIONAL_FIELD(m_LevelTarget);
    OPTIONAL_FIELD(m_SettingsMark);
    OPTIONAL_FIELD(m_InboxMark);
    OPTIONAL_FIELD(m_InboxCount);
    OPTIONAL_FIELD(m_Energy);
    METHOD(OpenStoreTab);
    METHOD(Open);
}

void UiTopBar::SetNewMessageCount(int count)
{
    // Stored before the bars are redrawn, because ShowMarks() reads the shared number and not a
    // parameter.
    s_NewMessages = count;
    for (UiTopBar* bar : GameObject::FindAll<UiTopBar>())
        bar->ShowMarks();
}

void UiTopBar::OnEnable()
{
    UserWallet::OnWalletChanged.Add(this, &UiTopBar::OnWalletChanged);
    Accounts::OnChanged.Add(this, &UiTopBar::OnAccountChanged);
    ShowPlayer(0);
    ShowMarks();
    ShowEnergy();
}

void UiTopBar::OnStart()
{
    ShowPlayer(0);
    ShowEnergy();
}

void UiTopBar::OnDisable()
{
    UserWallet::OnWalletChanged.Remove(this, &UiTopBar::OnWalletChanged);
    Accounts::OnChanged.RemoveAll(this);
}

void UiTopBar::OnWalletChanged(Wallet currency, int /*balance*/)
{
    constexpr float CountSeconds = 0.8f;

    if (currency == Wallet::Energy)
        ShowEnergy();
    // Waits a frame, until the level is updated too.
    if (currency == Wallet::XP)
        Scheduler::Get().AfterReal(0, [bar = Handle<UiTopBar>(this)] {
            if (bar)
                bar.Get()->ShowPlayer(CountSeconds);
        });
}

// Redraws everything about the player. With 0 seconds the values appear at once; with more, the
// experience counts up and the fill grows, but only if they rise.
void UiTopBar::ShowPlayer(float countSeconds)
{
    constexpr float FillSeconds = 0.5f;

    // A bar without the level's fill has no player part, so the name and the level, which are used
    // unchecked below, are left alone.
    Image* fill = m_LevelFill.Get();
    if (!fill || !GameManager::_IsInitialized)
        return;

    GameManager&          game   = *GameManager::Instance();
    const GameDataReader& tables = GameDataReader::Instance();
    const Account*        user   = Accounts::Instance().GetUser();
    m_PlayerName.Get()->SetPlainText(user ? user->name : Language::Get().TranslateWords("Guest"));
    SetWords(m_PlayerLevel, fmt::format("LV {:02}", game.GetUserProfile().playerLevel));

    // Ends a count or a fill that is still running, which would otherwise go on writing older
    // values over the new ones.
    Tweens::Get().StopGroup(this);
    // m_ShownXP takes the final value at once, even if the text is still counting. From 100 to 150
    // the count starts at 100, and half way it shows 125. If 170 comes during that, the next count
    // starts at 150.
    const int before = std::exchange(m_ShownXP, game.GetUserWallet().Get(Wallet::XP));
    if (countSeconds > 0 && m_ShownXP > before)
    {
        const auto count = [this, before, gained = m_ShownXP - before](double part, bool /*isFirst*/) {
            ShowXP(before + static_cast<int>(std::lround(part * gained)));
        };
        Tweens::Get().Start(Tween(count, countSeconds, { .ease = Ease::Linear, .target = fill, .group = this }));
    }
    else
        ShowXP(m_ShownXP);

    const float progress = tables.GetPlayerLevelProgressValue();
    // The target jumps to the new progress straight away, and the fill in front of it catches up.
    if (Image* target = m_LevelTarget.Get())
        target->SetFillAmount(progress);
    // After a new level the progress can be lower, for example 0.2 after 0.9. The fill is then set
    // directly and doesn't run backwards.
    if (countSeconds > 0 && progress > fill->GetFillAmount())
        Tweens::Get().Start({ *fill, &Image::GetFillAmount, &Image::SetFillAmount, progress, FillSeconds, { .group = this } });
    else
        fill->SetFillAmount(progress);
}

void UiTopBar::ShowXP(int xp) const
{
    SetWords(m_PlayerXP,
             fmt::format("{} / {} XP", FormatAmount(xp), FormatAmount(GameDataReader::Instance().GetNextLevelXPRequired())));
}

// Shows the purchased energy, which is separate from the energy that refills by itself. At 0 it is hidden, because it would
// look as if the player had no energy at all.
void UiTopBar::ShowEnergy()
{
    // The check for the game manager comes first, so that the wallet isn't asked before there is
    // one.
    SetShown(m_Energy, GameManager::_IsInitialized && GameManager::Instance()->GetUserWallet().Get(Wallet::Energy) > 0);
}

void UiTopBar::ShowMarks()
{
    // During the guided tour both marks stay hidden, whatever there is to see.
    const bool isGuided = GuidedTour::isFTUEPlaying();
    SetShown(m_SettingsMark, !isGuided && Settings::GetHasUnseenControls());
    SetShown(m_InboxMark, !isGuided && s_NewMessages > 0);
    SetWords(m_InboxCount, std::to_string(s_NewMessages));
}

// VQT coins aren't sold, so their counter opens the gems.
void UiTopBar::OpenStoreTab(const std::string& currency)
{
    // A text that names no tab also ends up at the gems.
    OpenStore(*this, FromText<StoreBundleType>(currency).value_or(StoreBundleType::Gems));
}

void UiTopBar::Open(const std::string& screen)
{
    OpenScreen(*this, screen);
}
