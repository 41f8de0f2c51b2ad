#include "setup/teams/UITeamSelection.h"

#include "core/defines/AdPlacement.h"
#include "core/defines/MatchDefines.h"
#include "core/defines/SceneDefines.h"
#include "data/tables/TeamInfo.h"
#include "engine/Random.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"
#include "engine/ui/UiRect.h"
#include "engine/ui/text/Utf8.h"
#include "presentation/scoreboard/TeamSign.h"
#include "setup/options/Costs.h"
#include "setup/options/UIMatchSettings.h"
#include "setup/squads/GuestStarOffer.h"
#include "setup/teams/MenuController.h"
#include "setup/teams/PlayerPreview.h"
#include "setup/teams/SharedSetup.h"
#include "setup/teams/TeamPicker.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/LeaningSplit.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/ChoiceRow.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

REFLECT(UITeamSelection)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_HeaderText);
    FIELD(m_UserSide);
    FIELD(m_OpponentSide);
    FIELD(m_UserName);
    FIELD(m_OpponentName);
    FIELD(m_UserTypes);
    FIELD(m_OpponentTypes);
    FIELD(m_Captains);
    FIELD(m_Split);
    FIELD(m_Next);
    FIELD(m_PlayWithLegends);
    FIELD(m_LegendsNote);
    METHOD(OnNext);
    METHOD(OnClickPlayWithLegends);
}

namespace
{
// In the order of their buttons.
constexpr Defines::TeamType OfferedTeamTypes[] = { Defines::TeamType::International, Defines::TeamType::PremierLeague,
                                                   Defines::TeamType::Legendary };

bool GetIsTestMatch()
{
    return GameManager::Instance()->GetMatchType() == Defines::MatchType::TEST_MATCH;
}

// Whether this player chooses for that side. Against the computer he chooses both.
bool GetChooses(bool isUser)
{
    const SharedSetup* shared = MenuController::GetShared();
    return !shared || shared->GetChoosesTeam(isUser);
}

std::vector<int> ListTeams(int typeOption, bool isUser)
{
    const SharedSetup* shared = MenuController::GetShared();
    std::vector<int>   teams;
    if (!shared || !shared->GetHasOnlyCardTeams())
        for (const TeamInfo& team : GameManager::Instance()->GetTeams())
            if (team.m_TeamType == OfferedTeamTypes[typeOption] && (team.isTestEligible() || !GetIsTestMatch()))
                teams.push_back(team.m_TeamID);
    if (shared)
        std::ranges::copy(shared->GetCardTeams(isUser), std::back_inserter(teams));
    return teams;
}

// Null for a Test match, whose choice isn't saved, and if other players choose.
TeamTypeSaveData* FindRememberedTeam()
{
    if (const SharedSetup* shared = MenuController::GetShared(); !GetChooses(true) || (shared && shared->GetHasOnlyCardTeams()))
        return nullptr;
    GameManager& game    = *GameManager::Instance();
    UserProfile& profile = game.GetUserProfile();
    if (game.GetGameMode() == Defines::GameMode::SUPER_OVER)
        return &profile.superOverTeamTypeSaveData;
    return GetIsTestMatch() ? nullptr : &profile.quickMatchTeamTypeSaveData;
}

void LeaveToMainMenu()
{
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU);
}
}

void UITeamSelection::OnInitialize()
{
    const Defines::GameMode mode = GameManager::Instance()->GetGameMode();
    if (mode == Defines::GameMode::TOURNAMENT)
        return;
    SetWords(m_HeaderText, mode == Defines::GameMode::SUPER_OVER ? "SUPER OVER TEAM SELECTION"
                           : GetIsTestMatch()                    ? "TEST MATCH TEAM SELECTION"
                                                                 : "QUICK MATCH TEAM SELECTION");
    if (const SharedSetup* shared = MenuController::GetShared(); GetIsTestMatch() || (shared && shared->GetHasOnlyCardTeams()))
        HideTypes();
    ChooseFirstTeams();

    TeamPicker& user     = *m_UserSide.Get();
    TeamPicker& opponent = *m_OpponentSide.Get();
    if (GetChooses(true) && GetChooses(false))  // players on different devices may choose the same team
    {
        user.getTakenTeam     = [&opponent] { return opponent.GetTeam(); };
        opponent.getTakenTeam = [&user] { return user.GetTeam(); };
    }
    user.onChanged.Add(this, &UITeamSelection::OnTeamsChanged);
    opponent.onChanged.Add(this, &UITeamSelection::OnTeamsChanged);
    m_UserTypes.Get()->onChosen.Add(*this, [this](int option) { OnTeamTypeChosen(true, option); });
    m_OpponentTypes.Get()->onChosen.Add(*this, [this](int option) { OnTeamTypeChosen(false, option); });
    if (const SharedSetup* shared = MenuController::GetShared())
        LayOutSharedMatch(*shared);
    OnTeamsChanged();
}

void UITeamSelection::ChooseFirstTeams()
{
    constexpr int FirstOpponent = 1, LastOpponent = 8;

    const TeamTypeSaveData last   = FindRememberedTeam() ? *FindRememberedTeam() : TeamTypeSaveData();
    const auto             type   = std::ranges::find(OfferedTeamTypes, last.iUserCurrentTeamTypeIndex);
    const int              option = type == std::end(OfferedTeamTypes) ? 0 : static_cast<int>(type - OfferedTeamTypes);
    m_UserTypes.Get()->SetChosen(option);
    const SharedSetup* shared = MenuController::GetShared();
    const bool         isCard = shared && shared->GetHasOnlyCardTeams();  // then the player's own team comes first
    m_UserSide.Get()->SetTeams(ListTeams(option, true), isCard ? 0 : last.iUserCurrentIndex);

    // Starts before the drawn team and moves one step, because that skips the user's own.
    const std::vector<int> opponents = ListTeams(0, false);
    const int              drawn     = Random::Other().Int(FirstOpponent, LastOpponent + 1);
    m_OpponentTypes.Get()->SetChosen(0);
    m_OpponentSide.Get()->SetTeams(opponents, FindNextTeam(opponents, drawn - 1, 1, m_UserSide.Get()->GetTeam()));
}

// Only countries play Tests, and cards have no types. The captains then stand on the wheels of crests.
void UITeamSelection::HideTypes()
{
    constexpr float DistanceToWheels = 106;

    for (const Handle<ChoiceRow>& types : { m_UserTypes, m_OpponentTypes })
        types.Get()->GetGameObject().SetActive(false);
    SetShown(m_LegendsNote, false);
    UiRect& rivals = UiRect::Of(*m_Captains.Get()->GetGameObject().GetParent());
    rivals.SetPosition(rivals.GetPosition() - Vector2(0, DistanceToWheels));
}

void UITeamSelection::OnShow()
{
    Ui::Get().focus.Offer(m_Next.Get());
    if (SharedSetup* shared = MenuController::GetShared())
        shared->Join(*this);
}

// Each player sees his own side on the left, as in the match itself.
void UITeamSelection::LayOutSharedMatch(const SharedSetup& shared)
{
    backBtn.Get()->GetGameObject().SetActive(false);
    m_UserName.Get()->SetPlainText(Utf8::ToUpper(shared.GetPlayerName(true)));
    m_OpponentName.Get()->SetPlainText(Utf8::ToUpper(shared.GetPlayerName(false)));
    for (const bool isUser : { true, false })
    {
        ShowTypes(isUser);
        if (GetChooses(isUser))
            continue;
        TeamPicker& side = *(isUser ? m_UserSide : m_OpponentSide).Get();
        side.GetGameObject().Add<OpacityGroup>().SetTakesInput(false);
        side.ShowArrows(false);
    }
    SetShown(m_LegendsNote, false);
}

// If another player chooses, only his choice is shown.
void UITeamSelection::ShowTypes(bool isUser) const
{
    const ChoiceRow& types = *(isUser ? m_UserTypes : m_OpponentTypes).Get();
    for (int option = 0; option < types.GetCount(); ++option)
        types.GetOption(option).GetGameObject().SetActive(GetChooses(isUser) || option == types.GetChosen());
}

UITeamSelection::Choice UITeamSelection::GetChoice(bool isUser) const
{
    return { OfferedTeamTypes[(isUser ? m_UserTypes : m_OpponentTypes).Get()->GetChosen()],
             (isUser ? m_UserSide : m_OpponentSide).Get()->GetIndex() };
}

bool UITeamSelection::ShowChoice(bool isUser, const Choice& choice)
{
    const auto type = std::ranges::find(OfferedTeamTypes, choice.type);
    if (type == std::end(OfferedTeamTypes))
        return false;
    const int              option = static_cast<int>(type - OfferedTeamTypes);
    const std::vector<int> teams  = ListTeams(option, isUser);
    if (choice.index < 0 || choice.index >= std::ssize(teams))
        return false;
    ChoiceRow&  types = *(isUser ? m_UserTypes : m_OpponentTypes).Get();
    TeamPicker& side  = *(isUser ? m_UserSide : m_OpponentSide).Get();
    if (option != types.GetChosen())
    {
        types.SetChosen(option);
        ShowTypes(isUser);
        side.SetTeams(teams, choice.index);
    }
    else if (choice.index != side.GetIndex())
        side.GoTo(choice.index);
    return true;
}

void UITeamSelection::OnTeamTypeChosen(bool isUser, int option)
{
    constexpr int UsersFirstIndex = 0, OpponentsFirstIndex = 5;

    TeamPicker&       side  = *(isUser ? m_UserSide : m_OpponentSide).Get();
    const TeamPicker& other = *(isUser ? m_OpponentSide : m_UserSide).Get();
    const int         first = isUser ? UsersFirstIndex : OpponentsFirstIndex;
    side.SetTeams(ListTeams(option, isUser), other.GetIndex() == first ? first + 1 : first);
}

void UITeamSelection::OnTeamsChanged()
{
    const int user = m_UserSide.Get()->GetTeam(), opponent = m_OpponentSide.Get()->GetTeam();
    m_Captains.Get()->Show(0, user);
    m_Captains.Get()->Show(1, opponent);
    m_Split.Get()->SetColors(GetTeamBackdrop(user), GetTeamBackdrop(opponent));

    const auto isLegendary = [](int team) {
        return GameManager::Instance()->GetTeamInfo(team)->m_TeamType == Defines::TeamType::Legendary;
    };
    const bool needsVideo =
        !s_HasWatchedLegendsVideo && ((GetChooses(true) && isLegendary(user)) || (GetChooses(false) && isLegendary(opponent)));
    m_Next.Get()->GetGameObject().SetActive(!needsVideo && (GetChooses(true) || GetChooses(false)));
    m_PlayWithLegends.Get()->GetGameObject().SetActive(needsVideo);
    if (SharedSetup* shared = MenuController::GetShared())
        shared->OnChanged();
}

void UITeamSelection::OnClickPlayWithLegends()
{
    WatchVideoThen(*this, ToText(AdPlacement::QM_LegendTeam), [this] {
        s_HasWatchedLegendsVideo = true;
        OnTeamsChanged();
        // In an online match the player's time may be over by now.
        if (dynamic_cast<const UITeamSelection*>(GetStateMachine()->CurrentState()))
            OnNext();
    });
}

void UITeamSelection::OnNext()
{
    if (SharedSetup* shared = MenuController::GetShared())
        return shared->OnConfirmed();
    if (m_UserSide.Get()->GetTeam() == m_OpponentSide.Get()->GetTeam())
        return Machine::Get().ShowToast("SELECT A DIFFERENT OPPONENT");
    MoveOn();
    AnalyticsEvent::Instance().TeamSelection(m_UserSide.Get()->GetTeam(), m_OpponentSide.Get()->GetTeam());
}

void UITeamSelection::MoveOn()
{
    const TeamPicker& user = *m_UserSide.Get();
    if (TeamTypeSaveData* remembered = FindRememberedTeam())
    {
        *remembered = { user.GetIndex(), GetChoice(true).type };
        GameManager::Instance()->SaveUserProfileData();
    }
    MenuController& setup = *MenuController::Instance();
    setup.BeginDraft(user.GetTeam(), m_OpponentSide.Get()->GetTeam());
    setup.GetComponent<GuestStarOffer>()->RenewGuestStar();
    GetStateMachine()->SwitchState<UIMatchSettings>();
}

void UITeamSelection::OnClickBack()
{
    if (MenuController::GetShared())
        return Machine::Get().ShowToast("GOING TO PREVIOUS SCREEN NOT ALLOWED");
    if (!s_HasWatchedLegendsVideo)
        return LeaveToMainMenu();
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("Disclaimer")
        .SetDescription("All your watched ads will reset. Are you sure you want to go back ?", true)
        .SetButton("YES", &LeaveToMainMenu)
        .SetSafeButton("NO")
        .Show();
}
