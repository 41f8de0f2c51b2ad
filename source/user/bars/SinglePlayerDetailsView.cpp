/*
 * Fills a small header with the player's name and level, or with a tier and stars for a challenge,
 * and turns rises in the wallet into cards. OnEnable() notes the present balances before it starts
 * to listen, and OnWalletChanged() measures each change against them. What changes while the view
 * is disabled is therefore taken over without a card.
 */
#include "user/bars/SinglePlayerDetailsView.h"

#include "core/sound/SoundEventID.h"
#include "core/util/Texts.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/bars/GainCard.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

#include <fmt/format.h>

REFLECT(Orvel::UI::SinglePlayerDetailsView)
{
    FIELD(m_PlayerName);
    FIELD(m_PlayerLevel);
    FIELD(m_Stars);
    FIELD(m_Gains);
}

namespace Orvel::UI
{
void SinglePlayerDetailsView::OnEnable()
{
    // Without a game manager there is no profile to read, and the view doesn't listen to the
    // wallet either until it is enabled again.
    if (!GameManager::_IsInitialized)
        return;
    constexpr std::size_t LongestName = 14;

    const UserProfile& profile = GameManager::Instance()->GetUserProfile();
    const Account*     user    = Accounts::Instance().GetUser();
    m_PlayerName.Get()->SetPlainText(user ? Extensions::Extended(user->name, LongestName)
                                          : Language::Get().TranslateWords("Guest"));
    SetWords(m_PlayerLevel, fmt::format("LV {:02}", profile.playerLevel));
    for (const Wallet currency : { Wallet::Coins, Wallet::Tickets })
        m_Balances[currency] = profile.userWallet.Get(currency);
    UserWallet::OnWalletChanged.Add(this, &SinglePlayerDetailsView::OnWalletChanged);
}

void SinglePlayerDetailsView::OnDisable()
{
    UserWallet::OnWalletChanged.RemoveAll(this);
}

void SinglePlayerDetailsView::InitUIForChallengeMode(std::string_view tier, int stars)
{
    if (!tier.empty())
        SetWords(m_PlayerName, tier);
    SetWords(m_PlayerLevel, std::to_string(stars));
    SetShown(m_Stars, true);
}

void SinglePlayerDetailsView::OnWalletChanged(Wallet currency, int balance)
{
    const auto known = m_Balances.find(currency);
    // Stores the new balance while taking out the old one: from 100 to 150 coins the gain is 50,
    // and 150 is kept. Spending lowers the stored balance too, so that a later gain is measured
    // from there. A currency that OnEnable() didn't note gives 0.
    const int  gain  = known == m_Balances.end() ? 0 : balance - std::exchange(known->second, balance);
    if (gain > 0)
        m_Gains.Get()->Show({ .icon   = std::string(GetCurrencyIcon(currency)),
                              .amount = gain,
                              .sound  = currency == Wallet::Coins ? SoundEventID::SFX_MP : SoundEventID::SFX_MC });
}
}
