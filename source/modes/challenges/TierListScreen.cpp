/*
 * Shows the challenge tiers as a row of cards and opens the one that the player picks. Showing the
 * screen loads the saved progress once and hands it to a card for each tier of the tables; the
 * card works out whether its tier is playable, locked or still to come. A press on the row is
 * passed to the card's own button, and the card gives its tier number to the canvas controller,
 * which opens it.
 */
#include "modes/challenges/TierListScreen.h"

#include "core/defines/SceneDefines.h"
#include "core/settings/DeveloperMode.h"
#include "core/util/Texts.h"
#include "data/tables/ChallengeData.h"
#include "data/tables/GameDataReader.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "modes/challenges/ChallengeButtonsView.h"
#include "modes/challenges/ChallengeCanvasController.h"
#include "modes/challenges/UserChallengePrefs.h"
#include "ui/SceneParts.h"
#include "ui/widgets/CurrencyIcons.h"
#include "ui/widgets/CustomScrollRect.h"
#include "user/manager/GameManager.h"
#include "user/manager/StadiumScenes.h"

#include <fmt/format.h>

REFLECT(ChallengeTierButtonController)
{
    FIELD(m_TierTitle);
    FIELD(m_TierDescription);
    FIELD(m_Ground);
    FIELD(m_StarsText);
    FIELD(m_TierRewardValue_Coins);
    FIELD(m_TierRewardValue_Tickets);
    FIELD(m_TierButton);
    FIELD(m_Details);
    FIELD(m_LockRoot);
    FIELD(m_StarsReqText);
    FIELD(m_ComingSoonTag);
    METHOD(OnClick);
}

REFLECT(TierListScreen)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Row);
    FIELD(m_Content);
    FIELD(m_SampleTier);
}

namespace
{
constexpr int StarsOfAChallenge = 3;
}

// Puts a tier into one of three states, which decide what the card shows: coming, locked or open.
// It sets each part again whatever the state, so the same card can be filled again after progress
// has changed.
void ChallengeTierButtonController::InitializeButton(const TierData& tier, const UserChallengePrefs& prefs)
{
    const int  challenges = GameDataReader::Instance().GetNoOfChallenges();
    // A tier whose first challenge isn't in the tables is coming. That wins over locked, so the
    // two tags don't show together. Developer mode lifts the star limit, but can't open a coming
    // tier.
    const bool isComing   = tier.challengeStartNo > challenges;
    const bool isLocked   = !isComing && !DeveloperMode::isOn && prefs.totalStarsEarned < tier.starsRequired;
    m_Tier                = tier.tierNum;

    // The sum stops at the last challenge that exists, while the maximum counts the whole tier.
    // With 15 challenges, a tier from 11 to 20 adds up 11 to 15 but shows a maximum of 10 * 3 =
    // 30.
    int stars = 0;
    for (int number = tier.challengeStartNo; number <= std::min(tier.challengeEndNo, challenges); ++number)
        stars += prefs.GetStars(number);
    const int most = (tier.challengeEndNo - tier.challengeStartNo + 1) * StarsOfAChallenge;

    SetWords(m_TierTitle, Extensions::ToRoman(tier.tierNum));
    SetWords(m_TierDescription, tier.tierDesc);
    SetWords(m_StarsText, fmt::format("{}/{}", stars, most));
    SetWords(m_TierRewardValue_Coins, FormatAmount(tier.reward_coins));
    SetWords(m_TierRewardValue_Tickets, fmt::format("{}", tier.reward_tickets));
    SetWords(m_StarsReqText, fmt::format("YOU NEED {} STARS TO UNLOCK!", tier.starsRequired));
    SetShown(m_Details, !isComing && !isLocked);
    SetShown(m_LockRoot, isLocked);
    SetShown(m_ComingSoonTag, isComing);
    m_TierButton.Get()->SetIsInteractable(!isComing && !isLocked);

    // The ground is that of the tier's first challenge. A coming tier has no such challenge yet,
    // so it borrows the ground of challenge 1.
    const Match_Settings match = GameDataReader::Instance()
                                     .GetChallengeMatchSettingsWithNo(isComing ? 1 : tier.challengeStartNo)
                                     .value_or(Match_Settings());
    m_Ground.Get()->LoadSprite("UI/Grounds/" + GetStadiumSceneName(match.stadium, MemoryTier::MemoryTier1, match.stadiumMode));
}

void ChallengeTierButtonController::OnClick()
{
    ChallengeCanvasController::Instance()->OpenTier(m_Tier);
}

void TierListScreen::OnInitialize()
{
    // The row reports an index from 0, which is also the place in m_Tiers. A negative index means
    // that there is no card to press.
    m_Row.Get()->onPressedItem.Add(*this, [this](int tier) {
        if (tier >= 0)
            m_Tiers[static_cast<std::size_t>(tier)].Get()->GetButton().Press();
    });
}

void TierListScreen::OnShow()
{
    ChallengeCanvasController::ShowHeader(GetGameObject(), 0);
    const GameDataReader&    tables = GameDataReader::Instance();
    const UserChallengePrefs prefs  = LoadChallengePrefs();
    for (int tier = 1; tier <= tables.GetNumberOfChallengeTiers(); ++tier)
    {
        // Cards are kept between visits, so a clone is made just for a tier that has none yet.
        // Tier 1 is at index 0.
        if (std::ssize(m_Tiers) < tier)
        {
            GameObject& card = m_SampleTier.Get()->GetGameObject().Clone(m_Content.Get());
            card.SetName(fmt::format("Tier{}", tier));
            m_Tiers.emplace_back(card.Get<ChallengeTierButtonController>());
        }
        ChallengeTierButtonController& card = *m_Tiers[static_cast<std::size_t>(tier - 1)].Get();
        card.InitializeButton(*tables.GetChallengeTierData(tier), prefs);
        card.GetGameObject().SetActive(true);
    }
    // Tiers count from 1 and the row from 0.
    m_Row.Get()->JumpTo(prefs.currentTierNumber - 1);
    Ui::Get().focus.Set(m_Row.Get());
}

void TierListScreen::OnClickBack()
{
    GameManager& game = *GameManager::Instance();
    game.SetMatchKind({ .gameMode = Defines::GameMode::QUICK_MATCH });
    game.LoadLevelAsync(Defines::SceneID::MAIN_MENU);
}
