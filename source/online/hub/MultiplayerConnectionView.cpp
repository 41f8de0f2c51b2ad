#include "online/hub/MultiplayerConnectionView.h"

#include "core/defines/MLEventData.h"
#include "core/events/EventManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "online/session/MLManager.h"
#include "online/session/OnlineScreens.h"
#include "ui/SceneParts.h"

REFLECT(MultiplayerConnectionView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_MLConnectionText);
}

void MultiplayerConnectionView::OnShow()
{
    m_LeadsToHub = true;
    SetWords(m_MLConnectionText, "ESTABLISHING CONNECTION, PLEASE WAIT...");
    MLManager::Instance().onMLEvent.AddOnce(this, &MultiplayerConnectionView::OnMLEvent);
}

void MultiplayerConnectionView::OnHide()
{
    MLManager::Instance().onMLEvent.RemoveAll(this);
}

void MultiplayerConnectionView::OnAnimationRevealEnd()
{
    if (MLManager::Instance().GetClient().GetIsConnected())
        return OnConnected();
    MLManager::Instance().EstablishConnection();
}

void MultiplayerConnectionView::OnConnected()
{
    SetWords(m_MLConnectionText, "CONNECTED TO MASTER SERVER");
    if (m_LeadsToHub && GetStateMachine())
        OnlineScreens::OpenHub(*GetStateMachine());
    Close();
}

void MultiplayerConnectionView::OnMLEvent(const MLEventData& news)
{
    using enum MLManagerEvents;
    if (news.Parameters.contains(kConnectedToMasterServer))
        return OnConnected();
    if (const auto lost = news.Parameters.find(kClientDisconnected); lost != news.Parameters.end())
        SetWords(m_MLConnectionText, lost->second);
    if (!news.Parameters.contains(kConnectionMaxAttemptsFailure) && !news.Parameters.contains(kMasterServerAuthFailed))
        return;
    SetWords(m_MLConnectionText, "FAILED TO CONNECT TO SERVER, PLEASE CHECK YOUR INTERNET CONNECTION AND TRY AGAIN...");
    const MLState state = MLManager::Instance().GetLocalUserState();
    if (m_LeadsToHub && (state <= MLState::kConnectingToMasterServer || state == MLState::kGameEnd))
        EventManager::TriggerEvent(GameEvents::SWITCH_TO_SINGLEPLAYER);
}
