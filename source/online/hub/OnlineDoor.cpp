#include "online/hub/OnlineDoor.h"

#include "core/defines/MLEventData.h"
#include "core/timers/GlobalTimer.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "match/gameplay/GamePlayController.h"
#include "online/accounts/AccountLinkHandler.h"
#include "online/backend/Backend.h"
#include "online/cloud/CloudSave.h"
#include "online/friends/FriendsManager.h"
#include "online/hub/MultiplayerConnectionView.h"
#include "online/leagues/Leagues.h"
#include "online/results/MatchConcluder.h"
#include "online/session/MLManager.h"
#include "online/talk/MatchTalk.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/popup/PopupBuilder.h"
#include "user/profile/Accounts.h"

#include <fmt/format.h>

using Orvel::UI::PopupBuilder;

REFLECT(OnlineDoor)
{}
REFLECT(OnlineMark)
{
    FIELD(m_Words);
    FIELD(m_Ping);
    FIELD(m_Light);
    METHOD(OnTap);
}

void OnlineDoor::OnCreate()
{
    MLManager::Instance().onMLEvent.Add(this, &OnlineDoor::OnMLEvent);
}

void OnlineDoor::OnDestroy()
{
    if (MLManager::IsIntanceCreated())
        MLManager::Instance().onMLEvent.RemoveAll(this);
}

bool OnlineDoor::GetIsAwaited() const
{
    return m_Enter && m_Screen && m_Screen.Get()->GetIsActiveAndEnabled();
}

// A silent server takes its time, and the player may have turned back.
void OnlineDoor::OnFrame()
{
    if (!m_Enter || GetIsAwaited())
        return;
    m_Enter = {};
    ResuableUIContainer::Hide<MultiplayerConnectionView>();
}

OnlineDoor::Line OnlineDoor::GetLine() const
{
    if (MLManager::Instance().GetClient().GetIsConnected())
        return Line::Open;
    return m_HasFailed ? Line::Closed : Line::Opening;
}

void OnlineDoor::OpenLine()
{
    MatchTalk::Instance();  // needed here if the program was started in this scene, without OnlineServices
    FriendsManager::Instance().GoOnline();
}

void OnlineDoor::Enter(const Component& screen, std::function<void()> enter)
{
    if (GetLine() == Line::Open)
        return enter();
    m_Screen    = &screen;
    m_Enter     = std::move(enter);
    m_HasFailed = false;
    ResuableUIContainer::Show<MultiplayerConnectionView>()->Stay();
    OpenLine();
}

void OnlineDoor::OnMLEvent(const MLEventData& news)
{
    using enum MLManagerEvents;
    const auto isNews = [&news](MLManagerEvents event) { return news.Parameters.contains(event); };
    if (!isNews(kConnectedToMasterServer) && !isNews(kMasterServerAuthFailed) && !isNews(kClientDisconnected) &&
        !isNews(kConnectionMaxAttemptsFailure))
        return;
    m_HasFailed = !isNews(kConnectedToMasterServer);
    if (!m_HasFailed)
    {
        TimeWork::GlobalTimer::Instance().RequestTime();  // the server may have been away when the game asked last
        Leagues::Instance().FindRunning();
        SettleLeftMatches();
    }
    const bool isAwaited = GetIsAwaited();
    const auto enter     = std::exchange(m_Enter, {});
    ResuableUIContainer::Hide<MultiplayerConnectionView>();
    if (m_HasFailed && MLManager::Instance().GetPlaysElsewhere())
        return AskToTakeOver();
    if (!isAwaited)
        return;
    m_HasFailed ? ExplainServers(*m_Screen.Get(), enter) : enter();
}

void OnlineDoor::AskToTakeOver()
{
    // The other device may have begun a match since. Then the server refuses, and this asks once more.
    const bool takesOver = MLManager::Instance().GetPlaysElsewhere();
    PopupBuilder::Reset()
        .SetTitle("ALREADY ONLINE")
        .SetDescription(takesOver ? "You're in a match on another device. If you go online here, that match is given up."
                                  : "You're online on another device. Do you want to go on here?")
        .SetButton("YES", [this, takesOver] { TakeOver(takesOver); })
        .SetSafeButton("NO")
        .Show();
}

// First comes what the player has bought and won on the other device: after a match with the older progress he would have to
// choose between the two.
void OnlineDoor::TakeOver(bool endsMatch)
{
    m_HasFailed = false;
    CloudSave::Instance().LookForOtherDevice(WhileAlive(*this, [endsMatch] {
        if (GamePlayController::Instance() || !AccountLinkHandler::FollowOtherDevice())
            MLManager::Instance().EstablishConnection(endsMatch);
    }));
}

void OnlineDoor::ExplainServers(const Component& screen, const std::function<void()>& enter)
{
    if (MLManager::Instance().GetIsElsewhere())
        return AskToTakeOver();
    if (MLManager::Instance().GetClient().GetIsOutdated())
    {
        PopupBuilder::Reset()
            .SetTitle("Update Available!")
            .SetDescription("Your game is older than the server. Update it to play against others.")
            .SetButton("OK")
            .Show();
        return;
    }
    const Account* user    = Accounts::Instance().GetUser();
    const bool     isKnown = user && !user->token.empty();  // there is a server, but the connection fails
    // It answers, but has no account for this new player: perhaps too many have come from his network.
    const bool     isFull = user && !isKnown && Backend::Instance().GetIsReachable();
    PopupBuilder::Reset()
        .SetTitle(isFull ? "Multiplayer" : "No server")
        .SetDescription(isFull    ? "SERVER IS FULL TRY LATER..."
                        : isKnown ? "The server can't be reached. Please try again later."
                                  : "Matches against others need a server. The game's README tells how to start one, or how to "
                                    "join a friend's. Until then your team, your cards and the shops are all yours.")
        .SetButton("OK")
        .SetButton("TRY AGAIN", WhileAlive(screen,
                                           [this, &screen, enter] {
                                               if (screen.GetIsActiveAndEnabled())
                                                   Enter(screen, enter);
                                           }))
        .Show();
}

void OnlineMark::OnEnable()
{
    m_SecondsToTry = 0;
}

void OnlineMark::OnFrame()
{
    using enum OnlineDoor::Line;
    constexpr float SecondsBetweenTries = 10;
    struct Look
    {
        const char* words;
        Color       light;
    };
    constexpr Look Looks[]{ { "NO SERVER", { 0.93f, 0.27f, 0.22f, 1 } },
                            { "CONNECTING", { 1, 0.77f, 0.24f, 1 } },
                            { "ONLINE", { 0.29f, 0.85f, 0.5f, 1 } } };

    OnlineDoor&            door = OnlineDoor::Instance();
    const OnlineDoor::Line line = door.GetLine();
    SetWords(m_Words, line == Closed && MLManager::Instance().GetIsElsewhere() ? "OTHER DEVICE"
                                                                               : Looks[static_cast<std::size_t>(line)].words);
    m_Light.Get()->SetColor(Looks[static_cast<std::size_t>(line)].light);
    m_Ping.Get()->GetGameObject().SetActive(line == Open);
    SetWords(m_Ping, fmt::format("{:.0f} ms", MLManager::Instance().GetClient().GetRoundTripSeconds() * 1000));
    const bool mayTry = line == Closed && !MLManager::Instance().GetIsElsewhere();
    m_SecondsToTry    = mayTry ? m_SecondsToTry - Clock::Get().GetUnscaledFrameSeconds() : SecondsBetweenTries;
    if (m_SecondsToTry > 0)
        return;
    m_SecondsToTry = SecondsBetweenTries;
    door.OpenLine();
}

void OnlineMark::OnTap()
{
    if (OnlineDoor::Instance().GetLine() != OnlineDoor::Line::Open)
        OnlineDoor::Instance().ExplainServers(*this, [] {});
}
