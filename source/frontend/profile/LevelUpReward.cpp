/*
 * Fills one node of the level road with its number, its reward and the mode that its level opens.
 * Init comes first, since it stores the level with which ShowPopup later looks up the full list of
 * rewards. The two setters change only the looks and can be called again as the progress changes.
 */
#include "frontend/profile/LevelUpReward.h"

#include "data/tables/GameDataReader.h"
#include "economy/rewards/UIRewardItem.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "user/home/ModeGates.h"

REFLECT(LevelUpReward)
{
    FIELD(m_Road);
    FIELD(m_FillBar);
    FIELD(m_Square);
    FIELD(m_LevelNum);
    FIELD(m_RewardItem);
    FIELD(m_GreenTick);
    FIELD(m_Unlocks);
    FIELD(m_ScaleFactorForRewardItem);
    METHOD(ShowPopup);
}

void LevelUpReward::Init(int level, bool isLast)
{
    m_Level = level;
    SetWords(m_LevelNum, std::to_string(level));
    SetShown(m_Road, !isLast);
    // A level without such a reward leaves the item as it was.
    if (const ItemAttributes* reward = GameDataReader::Instance().GetAspirationalLevelUpReward(level))
        m_RewardItem.Get()->Init(*reward);
    // There is room for one line, so if two modes shared a level, the earlier test would win.
    SetWords(m_Unlocks, level == TournamentUnlockLevel    ? "Opens tournaments"
                        : level == TestMatchUnlockLevel   ? "Opens Test matches"
                        : level == MultiplayerUnlockLevel ? "Opens multiplayer"
                                                          : "");
}

void LevelUpReward::SetIsReached(bool isReached)
{
    m_Square.Get()->SetLook(isReached ? "ButtonGreen" : "ButtonGray");
    SetShown(m_GreenTick, isReached);
}

void LevelUpReward::SetIsNext(bool isNext)
{
    // The scale is set outright and not multiplied, so repeated calls don't add up.
    m_RewardItem.Get()->GetTransform().SetLocalScale(Vector3(isNext ? m_ScaleFactorForRewardItem : 1));
    m_RewardItem.Get()->GetComponent<Image>()->SetLook(isNext ? "CardTeal" : "Panel");
}

void LevelUpReward::ShowPopup()
{
    if (const std::vector<ItemAttributes>* rewards = GameDataReader::Instance().GetLevelUpReward(m_Level))
        Orvel::UI::PopupBuilder::ShowRewardsPopup("Level Up Rewards", *rewards, "OK", false, false);
}
