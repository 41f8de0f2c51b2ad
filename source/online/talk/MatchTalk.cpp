#include "online/talk/MatchTalk.h"

#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "online/session/MLManager.h"
#include "online/talk/MultiplayerCommunicationPanel.h"
#include "ui/framework/ResuableUIContainer.h"

REFLECT(MatchTalk)
{}

void MatchTalk::OnCreate()
{
    m_Voice = std::make_unique<VoiceChat>(MLManager::Instance().GetClient());
    m_Voice->onStartedSpeaking.Add(this, &MatchTalk::NoteOpponent);
}

void MatchTalk::NoteOpponent(const std::string& user)
{
    if (std::ranges::count(m_OpponentsCommunicated, user) == 0)
        m_OpponentsCommunicated.push_back(user);
}

void MatchTalk::OnFrame()
{
    MLManager& session = MLManager::Instance();
    // A line that is lost for a moment ends no talk.
    const bool isOpen = session.GetLocalUserState() >= MLState::kMasterIDReceived && !session.GetSeats().GetPlayers().empty() &&
                        !session.GetIsConcluded() && !session.GetIsSpectating();
    if (std::exchange(m_IsOpen, isOpen) != isOpen)
        isOpen ? Begin() : End();
    if (!isOpen)
        return;
    if (Input::Get().GetWentDown(Key::V) || Input::Get().GetWentUp(Key::V))
        m_Voice->SetPushed(Input::Get().GetIsHeld(Key::V));
    m_Voice->Update(session.GetRealSeconds());
}

void MatchTalk::Begin()
{
    m_OpponentsCommunicated.clear();
    ResuableUIContainer::Show<MultiplayerCommunicationPanel>();
}

void MatchTalk::End()
{
    m_Voice->SetPushed(false);
    m_Voice->SetMicrophone(VoiceRoom::None);
    m_Voice->SetSound(VoiceRoom::All);
    ResuableUIContainer::Hide<MultiplayerCommunicationPanel>();
}
