#include "online/four/UIMultiplayerMenu.h"

#include "core/defines/SceneDefines.h"
#include "data/tables/GameDataReader.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "online/session/MLManager.h"
#include "online/session/MLUserData.h"
#include "ui/SceneParts.h"
#include "ui/guide/GuidedTour.h"
#include "user/manager/GameManager.h"

using namespace MLEventCodes;
using Defines::MatchType;
using Protocol::Table;

REFLECT(UIMultiplayerMenu)
{
    FIELD(m_MatchMakingRoot);
    FIELD(m_MultiplayerHomeScreen);
    FIELD(m_MatchResume);
    FIELD(m_BackBtn);
    FIELD(m_DescriptionText);
    FIELD(m_Player1);
    FIELD(m_Player2);
    METHOD(OnOvers);
    METHOD(OnYes);
    METHOD(OnNo);
    METHOD(OnBack);
}

namespace
{
constexpr float SecondsToRead = 3;
}

void UIMultiplayerMenu::OnStart()
{
    // The tables are missing only if this scene was started directly.
    if (GameDataReader& tables = GameDataReader::Instance(); tables.m_allPlayersDetailsDict.empty())
        tables.LoadData();
    ShowPanel(Panel::None);
    SetDescText("CONNECTING...");
    MLManager::Instance().EstablishConnection();
    if (LoadSession())
        ShowPanel(Panel::Resume);
}

void UIMultiplayerMenu::OnEnable()
{
    MLManager::Instance().onMLEvent.Add(this, &UIMultiplayerMenu::OnMLEvent);
    MLManager::Instance().GetEvents().onEvent.Add(this, &UIMultiplayerMenu::OnEvent);
    MLManager::Instance().GetSearch().onTerminated.Add(this, &UIMultiplayerMenu::OnFailed);
    MLManager::Instance().onForfeit.Add(this, &UIMultiplayerMenu::OnFailed);
}

void UIMultiplayerMenu::OnDisable()
{
    if (MLManager::IsIntanceCreated())
        MLManager::Instance().RemoveListener(this);
}

// No opponent was found, or he has left before the match.
void UIMultiplayerMenu::OnFailed(bool)
{
    m_SecondsToChange = -1;
    ShowPanel(Panel::Home);
    const std::string_view problem = MLManager::Instance().GetSearch().GetProblem();
    SetDescText(problem.empty() ? "FAILED TO FIND A SUITABLE MATCH, PLEASE TRY AGAIN LATER!" : std::string(problem));
}

void UIMultiplayerMenu::ShowPanel(Panel panel)
{
    SetShown(m_MultiplayerHomeScreen, panel == Panel::Home);
    SetShown(m_MatchMakingRoot, panel == Panel::MatchMaking);
    SetShown(m_MatchResume, panel == Panel::Resume);
    SetShown(m_BackBtn, panel != Panel::MatchMaking);
}

void UIMultiplayerMenu::OnOvers(int overs)
{
    m_Overs = overs;
    StartMatchMaking();
}

void UIMultiplayerMenu::StartMatchMaking()
{
    m_Terms.reset();
    m_OwnTeam = m_OpponentTeam = -1;
    m_SecondsToChange          = -1;
    ShowPanel(Panel::MatchMaking);
    SetUserInfo();
    SetDescText("FINDING MATCH...");
    MLManager::Instance().StartMatchMaking({ .type = MatchType::MULTIPLAYER, .overs = m_Overs, .rank = -1 });
}

void UIMultiplayerMenu::SetUserInfo()
{
    const MLManager&    session = MLManager::Instance();
    const SeatedPlayer* own     = session.GetSeats().Find(session.GetSeats().GetOwnUser());
    m_Player1.Get()->SetPlainText(own ? Utf8::ToUpper(own->name) : "YOU");
    m_Player2.Get()->SetPlainText("");
}

void UIMultiplayerMenu::SetOpponentInfo()
{
    SetUserInfo();
    if (const RoomPlayer* opponent = MLManager::Instance().GetOpponent())
        m_Player2.Get()->SetPlainText(Utf8::ToUpper(opponent->name));
}

void UIMultiplayerMenu::SetDescText(const std::string& words)
{
    if (!words.empty())
        SetWords(m_DescriptionText, words);
}

// The multiplayer home can resume the match.
void UIMultiplayerMenu::OnYes()
{
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::UI_MULTIPLAYER_HOME);
}

void UIMultiplayerMenu::OnNo()
{
    DeleteSession();
    ShowPanel(Panel::Home);
}

void UIMultiplayerMenu::OnBack()
{
    if (GuidedTour::isFTUEPlaying())
        return;
    MLManager::Instance().Disconnect();
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU);
}

void UIMultiplayerMenu::OnMLEvent(const MLEventData& news)
{
    const auto getWords = [&news](MLManagerEvents event) {
        const auto found = news.Parameters.find(event);
        return found == news.Parameters.end() ? std::string() : found->second;
    };
    if (news.Parameters.contains(MLManagerEvents::kMasterServerAuthFailed))
        SetDescText(getWords(MLManagerEvents::kMasterServerAuthFailed));
    // If the line comes back during a search, the search continues.
    if (news.Parameters.contains(MLManagerEvents::kConnectedToMasterServer) && !m_MatchResume.Get()->GetIsActive() &&
        !MLManager::Instance().GetSearch().GetIsSearching())
    {
        ShowPanel(Panel::Home);
        SetDescText("CHOOSE THE LENGTH OF THE MATCH");
    }
    SetDescText(getWords(MLManagerEvents::kSetProgressText));
    if (!news.Parameters.contains(MLManagerEvents::kSwitchScene))
        return;

    MLManager& session = MLManager::Instance();
    SetOpponentInfo();
    SetDescText("MATCH FOUND...");
    session.SetLocalUserState(MLState::kMasterIDReceived);
    if (!session.GetIsMasterClient())
        return;
    std::vector<int> teams;
    for (const TeamInfo& team : GameManager::Instance()->GetTeams())
        if (team.m_TeamType == Defines::TeamType::International)
            teams.push_back(team.m_TeamID);
    const int first = Random::Other().Int(0, static_cast<int>(teams.size()));
    m_OwnTeam       = teams[static_cast<std::size_t>(first)];
    m_OpponentTeam  = teams[(static_cast<std::size_t>(first) + 1) % teams.size()];
    m_Terms         = DrawTerms(m_Overs, nullptr);
    session.GetEvents().RaiseEvent(kClientReadyState, { { Params[0], m_OwnTeam }, { Params[1], m_OpponentTeam } });
    session.GetEvents().RaiseEvent(kMatchSettings, ToTable(*m_Terms));
    m_SecondsToChange = SecondsToRead;
}

void UIMultiplayerMenu::OnEvent(const RoomEvent& event)
{
    const Table* data = std::get_if<Table>(&event.payload);
    if (!data || !MLManager::Instance().FindSender(event) || m_SecondsToChange >= 0)
        return;
    const auto isTeam = [](int id) { return id >= 0 && GameManager::Instance()->GetTeamInfo(id); };
    const int  theirs = data->Get<std::int32_t>(Params[0], -1), ours = data->Get<std::int32_t>(Params[1], -1);
    if (event.code == kClientReadyState && isTeam(theirs) && isTeam(ours) && theirs != ours)
    {
        m_OwnTeam      = ours;
        m_OpponentTeam = theirs;
    }
    else if (event.code == kMatchSettings)
        m_Terms = ReadTerms(*data);
    if (m_Terms && m_Terms->overs == m_Overs && m_OwnTeam >= 0)
        m_SecondsToChange = SecondsToRead;
}

void UIMultiplayerMenu::OnFrame()
{
    if (m_SecondsToChange >= 0 && (m_SecondsToChange -= MLManager::Instance().GetRealSeconds()) < 0)
        ChangeScene();
}

void UIMultiplayerMenu::ChangeScene()
{
    PrepareOnlineMatch(MatchType::MULTIPLAYER, { .teamId = m_OwnTeam }, { .teamId = m_OpponentTeam }, *m_Terms,
                       MLManager::Instance().GetIsMasterClient());
    PayForOnlineMatch(-1, false);
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::GAMEPLAY);
}
