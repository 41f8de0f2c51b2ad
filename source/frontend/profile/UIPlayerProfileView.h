/*
 * Declares the profile screen as a menu state whose parts can each be redrawn alone. The handles
 * and the click methods are registered by name in the source file, so a member that is added or
 * renamed here must be changed there too.
 */
#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class ChoiceRow;
class GameObject;
class Image;
class Text;
class UiHomeBottomBar;

// The player's name, level, league and career figures.
class UIPlayerProfileView : public Orvel::UI::AnimatableState
{
    REFLECTED(UIPlayerProfileView);

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    void ShowLevel();
    void ShowLeague();
    // False shows the multiplayer figures.
    void ShowStats(bool isSinglePlayer);
    void OnUIDCopyClick();
    void OnLeaderboardButtonClick();
    void ShowAccount();
    void OnLinkAccountClick();
    void OnDeleteAccountClick();

    Handle<Text>                    m_PlayerNameText;
    Handle<Text>                    m_UIDText;
    Handle<Text>                    m_LoginText;
    // Shown only while the player has no login.
    Handle<GameObject>              m_LinkAccountObject;
    Handle<Text>                    m_CurrentLevelText;
    Handle<Text>                    m_NextLevelText;
    Handle<Text>                    m_XpText;
    // An image filled by its fill amount, from 0 to 1, and not a control that the player can drag.
    Handle<Image>                   m_XpSlider;
    Handle<GameObject>              m_RankImageBg;
    Handle<Image>                   m_CurrentLeaderBoardIcon;
    Handle<Text>                    m_CurrentRankText;
    Handle<Text>                    m_CurrentTrophiesText;
    Handle<GameObject>              m_MultiplayerLockBg;
    Handle<Text>                    m_MultiplayerLockText;
    Handle<ChoiceRow>               m_StatsTabs;
    // One object for each career figure, in the order of GetCareerFigures.
    std::vector<Handle<GameObject>> m_Stats;
    Handle<UiHomeBottomBar>         m_BottomBar;
};
