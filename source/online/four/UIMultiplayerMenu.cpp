/*
 * Runs a lobby from the connection through the choice of overs and the search to the set-up, or
 * back into a saved match. The buttons start a step, and the events in OnMLEvent report how it
 * went and decide which panel and text come next. When an opponent is found, m_SecondsToChange
 * starts a short countdown, and OnFrame calls ChangeScene at its end. A failure or a new search
 * sets it back to -1, which cancels the change.
 */
#include "online/four/UIMultiplayerMenu.h"

#include "core/defines/SceneDefines.h"
#include "data/tables/GameDataReader.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "online/match/turns/PingStatusView.h"
#include "online/session/MLManager.h"
#include "online/session/MLUserData.h"
#include "online/setup/OnlineSetup.h"
#include "online/setup/UnRankedExistingGameView.h"
#include "online/tours/ToursData.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/guide/GuidedTour.h"
#include "user/manager/GameManager.h"

using Defines::MatchType;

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
// Time to read the opponent's name before the scene changes.
constexpr float SecondsToRead = 3;
}

void UIMultiplayerMenu::OnStart()
{
    // The tables are missing only if this scene was started directly.
    if (GameDataReader& tables = GameDataReader::Instance(); tables.m_allPlayersDetailsDict.empty())
        tables.LoadData();
    ResuableUIContainer::Show<PingStatusView>()->MoveRight();
    ShowPanel(Panel::None);
    SetDescText("CONNECTING...");
    MLManager::Instance().EstablishConnection();
    // While this panel is open, OnMLEvent doesn't replace it with the home panel when the
    // connection is made, so the question stays until it is answered.
    if (LoadSession())
        ShowPanel(Panel::Resume);
}

void UIMultiplayerMenu::OnEnable()
{
    MLManager::Instance().onMLEvent.Add(this, &UIMultiplayerMenu::OnMLEvent);
    MLManager::Instance().GetSearch().onTerminated.Add(this, &UIMultiplayerMenu::OnFailed);
    MLManager::Instance().onForfeit.Add(this, &UIMultiplayerMenu::OnFailed);
}

void UIMultiplayerMenu::OnDisable()
{
    // Checked first, so that closing the scene doesn't use a manager that isn't there.
    if (MLManager::IsIntanceCreated())
        MLManager::Instance().RemoveListener(this);
}

// No opponent was found, or he has left before the match.
void UIMultiplayerMenu::OnFailed(bool)
{
    // The opponent may leave during the countdown. Without this, OnFrame would still change the
    // scene for a match that has failed.
    m_SecondsToChange = -1;
    ShowPanel(Panel::Home);
    const std::string_view problem = MLManager::Instance().GetSearch().GetProblem();
    SetDescText(problem.empty() ? "FAILED TO FIND A SUITABLE MATCH, PLEASE TRY AGAIN LATER!" : std::string(problem));
}

void UIMultiplayerMenu::ShowPanel(Panel panel)
{
    // At most one of the three panels is visible, and Panel::None hides them all. The back button
    // is missing only during the search.
    SetShown(m_MultiplayerHomeScreen, panel == Panel::Home);
    SetShown(m_MatchMakingRoot, panel == Panel::MatchMaking);
    SetShown(m_MatchResume, panel == Panel::Resume);
    SetShown(m_BackBtn, panel != Panel::MatchMaking);
}

void UIMultiplayerMenu::OnOvers(int overs)
{
    // Kept beyond the search, because ChangeScene passes the same length to the set-up.
    m_Overs = overs;
    StartMatchMaking();
}

void UIMultiplayerMenu::StartMatchMaking()
{
    m_SecondsToChange = -1;
    ToursData::Instance().EndTour();
    ShowPanel(Panel::MatchMaking);
    SetUserInfo();
    SetDescText("FINDING MATCH...");
    MLManager::Instance().StartMatchMaking({ .type = MatchType::MULTIPLAYER, .overs = m_Overs, .rank = -1 });
}

void UIMultiplayerMenu::SetUserInfo()
{
    m_Player1.Get()->SetPlainText(Utf8::ToUpper(MLManager::Instance().GetClient().GetName()));
    m_Player2.Get()->SetPlainText("");
}

void UIMultiplayerMenu::SetOpponentInfo()
{
    // This clears the second name first, so it stays empty if there is no opponent.
    SetUserInfo();
    if (const RoomPlayer* opponent = MLManager::Instance().GetOpponent())
        m_Player2.Get()->SetPlainText(Utf8::ToUpper(opponent->name));
}

void UIMultiplayerMenu::SetDescText(const std::string& words)
{
    // Empty words leave the old text in place. OnMLEvent relies on this, because many events may
    // come without a text.
    if (!words.empty())
        SetWords(m_DescriptionText, words);
}

void UIMultiplayerMenu::OnYes()
{
    // Loaded again instead of being kept since OnStart, so a match that is no longer saved leads
    // to the message and not to a return.
    const std::optional<MLUserData> match = LoadSession();
    if (!match)
        return ForgetMatch();
    ShowPanel(Panel::MatchMaking);
    SetUserInfo();
    SetDescText("REJOINING MATCH...");
    MLManager::Instance().ReturnToMatch(*match);
}

void UIMultiplayerMenu::OnNo()
{
    DeleteSession();
    ShowPanel(Panel::Home);
}

void UIMultiplayerMenu::ForgetMatch()
{
    // The same as answering no: the saved match is deleted, so the question doesn't come back at
    // the next start.
    OnNo();
    SetDescText("EXISTING GAME NOT FOUND!");
}

// The match may still be there, so the player can try again.
void UIMultiplayerMenu::AskAgain()
{
    // The saved match isn't deleted here, so OnYes can load it again.
    ShowPanel(Panel::Resume);
    SetDescText("THE SERVER CAN'T BE REACHED. TRY AGAIN...");
}

void UIMultiplayerMenu::OnBack()
{
    // The player can't leave the lobby in the middle of the guided tour.
    if (GuidedTour::isFTUEPlaying())
        return;
    MLManager::Instance().Disconnect();
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU);
}

void UIMultiplayerMenu::OnMLEvent(const MLEventData& news)
{
    // A missing event and an event without words both give an empty string.
    const auto getWords = [&news](MLManagerEvents event) {
        const auto found = news.Parameters.find(event);
        return found == news.Parameters.end() ? std::string() : found->second;
    };
    // The words tell the two failures apart: without any, the match is gone and is forgotten; with
    // some, the server wasn't reached and the player is asked again.
    if (news.Parameters.contains(MLManagerEvents::kReJoinRoomOpFailed))
        return getWords(MLManagerEvents::kReJoinRoomOpFailed).empty() ? ForgetMatch() : AskAgain();
    const bool isRefused = news.Parameters.contains(MLManagerEvents::kMasterServerAuthFailed);
    // During a return the usual handling below is skipped, or a new connection could bring up the
    // home panel. EnterSavedMatch is called only once the room has been joined.
    if (MLManager::Instance().GetIsReturning())
    {
        if (isRefused || news.Parameters.contains(MLManagerEvents::kConnectionMaxAttemptsFailure))
            AskAgain();
        else if (news.Parameters.contains(MLManagerEvents::kPlayerJoinedTheRoom) && !EnterSavedMatch())
            ForgetMatch();
        return;
    }
    if (isRefused)
        SetDescText(getWords(MLManagerEvents::kMasterServerAuthFailed));
    // If the line comes back during a search, the search continues.
    if (news.Parameters.contains(MLManagerEvents::kConnectedToMasterServer) && !m_MatchResume.Get()->GetIsActive() &&
        !MLManager::Instance().GetSearch().GetIsSearching())
    {
        ShowPanel(Panel::Home);
        SetDescText("CHOOSE THE LENGTH OF THE MATCH");  // the event's own text is for the log
    }
    SetDescText(getWords(MLManagerEvents::kSetProgressText));
    if (!news.Parameters.contains(MLManagerEvents::kSwitchScene))
        return;
    SetOpponentInfo();
    SetDescText("MATCH FOUND...");
    MLManager::Instance().SetLocalUserState(MLState::kMasterIDReceived);
    m_SecondsToChange = SecondsToRead;
}

void UIMultiplayerMenu::OnFrame()
{
    // Once the value falls below 0, the first test stops the count, so ChangeScene runs once. With
    // 0.01 left, a frame of 0.02 seconds gives -0.01 and triggers it.
    if (m_SecondsToChange >= 0 && (m_SecondsToChange -= MLManager::Instance().GetRealSeconds()) < 0)
        ChangeScene();
}

// Both players choose their teams there.
void UIMultiplayerMenu::ChangeScene()
{
    const bool isMaster = MLManager::Instance().GetSeats().GetOwnSide() == UserTeam::TeamA;
    OnlineSetup::Begin({ .type = MatchType::MULTIPLAYER, .terms = { .overs = m_Overs }, .isMaster = isMaster }, {}, {});
}
