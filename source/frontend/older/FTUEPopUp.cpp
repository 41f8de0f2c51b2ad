#include "frontend/older/FTUEPopUp.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/TierTables.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiRect.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(FTUEPopUp)
{
    FIELD(m_FTUEText);
    FIELD(m_Bubble);
}

namespace
{
// In the order of FTUEType, after eNone
constexpr const char* CoachTexts[] = {
    "CREATE YOUR SQUAD AND PLAYING 11, ASSIGN A CAPTAIN AND YOU ARE READY TO GO.",
    "XP FOR THIS MODE IS CAPPED AT {0}.",
    "BUILD YOUR PREMIER LEAGUE TEAM WITH 7 NATIONAL AND 4 OVERSEAS PLAYERS (BASED ON THE CURRENT PREMIER LEAGUE).",
    "IF YOU NEED PLAYERS FROM SPECIFIC COUNTRIES TO CREATE YOUR TEAM, YOU CAN PURCHASE GOLD PACK OF THAT COUNTRY.",
    "BUILD YOUR TEAM WITH 4 PRO PLAYERS IN THE PLAYING 11.",
    "PRO PLAYERS ARE THE SELECTED IN-FORM PLAYERS (WITH BETTER RATINGS), WHO WILL CHANGE EVERY EVERY SEASON. MEANING - A PRO "
    "PLAYER OF SEASON 3 WILL NOT BE A PRO PLAYER IN SEASON 4. HOWEVER, THE PLAYER WILL STILL BE AVAILABLE IN YOUR SQUAD IN THE "
    "NEXT SEASON.",
    "PRO PLAYERS CAN BE OBTAINED WITH DAILY SPINS OR BY PURCHASING SPIN PACKS.",
    "THERE IS NO XP CAPPING IN THIS MODE.",
    ("EACH PLAYER HAS BEEN ASSIGNED PLAYER POINTS, WHICH ARE BASED ON THEIR SKILLSET\n"
     "BOWLER'S ABILITY IS BASED ON THE PLAYER POINTS."),
    "BUILD YOUR TEAM WITHIN THE 100-CREDIT CAP (USING PLAYER POINTS).",
    "YOUR TEAM NEEDS TO HAVE AT LEAST 5 PLAYERS WHO CAN BOWL (BOWLERS + ALL-ROUNDERS) AND AT LEAST 1 WICKETKEEPER.",
    "AFTER SELECTING THE PLAYING 11, ASSIGN A CAPTAIN.",
    "MAX XPs WHICH CAN BE EARNED THROUGH THIS MODE IS CAPPED AT 3000.",
    "YOU CAN HIRE A PLAYER FOR A DAY.",
};

constexpr float BelowScreen = -420;

int GetRankCapVal(int seasonTier)
{
    constexpr int GoldOneTier = 14;

    const auto& tiers = GameDataReader::Instance().GetPlayerTierData().playerTierDictionary;
    const auto  gold = tiers.find(GoldOneTier), own = tiers.find(seasonTier);
    return gold != tiers.end() && own != tiers.end() ? gold->second.maxPP - own->second.minPP : 0;
}
}

void FTUEPopUp::SetData(Defines::FTUEType topic, int seasonTier)
{
    const auto row = static_cast<std::size_t>(topic) - 1;
    if (row >= std::size(CoachTexts))
        return;
    SetWords(m_FTUEText, fmt::format(fmt::runtime(CoachTexts[row]), GetRankCapVal(seasonTier)));
    Tweens::Get().StopGroup(this);
    UiRect::Of(*m_Bubble.Get()).SetPosition({ 0, BelowScreen });
    GetGameObject().SetActive(false);
}

void FTUEPopUp::MoveUp(float seconds, float delaySeconds)
{
    GetGameObject().SetActive(true);
    MoveTo(0, seconds, { .delaySeconds = delaySeconds, .ease = Ease::OutExpo });
}

void FTUEPopUp::MoveDown(float seconds, float delaySeconds)
{
    MoveTo(BelowScreen, seconds,
           { .delaySeconds = delaySeconds, .ease = Ease::InExpo, .onEnd = [this] { GetGameObject().SetActive(false); } });
}

void FTUEPopUp::MoveTo(float height, float seconds, TweenOptions options)
{
    UiRect& bubble = UiRect::Of(*m_Bubble.Get());
    options.target = &bubble;
    options.group  = this;
    Tweens::Get().StopGroup(this);
    Tweens::Get().Start([&bubble] { return bubble.GetPosition(); }, Vector2(0, height), seconds,
                        [&bubble](Vector2 place) { bubble.SetPosition(place); }, std::move(options));
}
