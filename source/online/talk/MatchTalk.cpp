#include "online/talk/MatchTalk.h"

#include "core/events/Toasts.h"
#include "engine/device/Machine.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "online/session/MLManager.h"
#include "online/talk/MultiplayerCommunicationPanel.h"
#include "ui/framework/ResuableUIContainer.h"

REFLECT(MatchTalk)
{}

namespace
{
constexpr const char* RecordAudio  = "RECORD_AUDIO";
constexpr const char* NoMicrophone = "There is no microphone. You can still hear the others.";

bool AskToRecord()
{
    const Permission permission = Machine::Get().GetPermission(RecordAudio);
    if (permission == Permission::Granted)
        return true;
    Toasts::Raise("Please enable microphone permission to use this feature");
    if (permission == Permission::ShouldAsk)
        Machine::Get().AskPermission(RecordAudio, [](Permission) {});
    return false;
}
}

void MatchTalk::OnCreate()
{
    m_Voice = std::make_unique<VoiceChat>(MLManager::Instance().GetClient());
    m_Voice->onStartedSpeaking.Add(this, &MatchTalk::NoteOpponent);
    // After a standstill, the opponent and his first words arrive in the same frame. His game tells its state before them.
    MLManager::Instance().GetClient().onEvent.Add(*this, [this](const RoomEvent&) {
        if (!m_IsOpen)
            OpenOrClose();
    });
}

bool MatchTalk::GetHasCommunicated(const std::string& user) const
{
    return std::ranges::count(m_OpponentsCommunicated, user) > 0;
}

void MatchTalk::NoteOpponent(const std::string& user)
{
    if (!GetHasCommunicated(user))
        m_OpponentsCommunicated.push_back(user);
}

void MatchTalk::SetMicrophone(VoiceRoom room)
{
    if ((room == VoiceRoom::None || AskToRecord()) && !m_Voice->SetMicrophone(room))
        Toasts::Raise(NoMicrophone);
}

void MatchTalk::SetPushed(bool isPushed)
{
    if (std::exchange(m_IsPushed, isPushed) != isPushed && (!isPushed || AskToRecord()) && !m_Voice->SetPushed(isPushed))
        Toasts::Raise(NoMicrophone);
}

void MatchTalk::OnFrame()
{
    OpenOrClose();
    if (!m_IsOpen)
        return;
    SetPushed(Input::Get().GetIsHeld(Key::V));  // false while the player types, even if the key was never released
    if (!m_Voice->Update(MLManager::Instance().GetRealSeconds()))
        Toasts::Raise(NoMicrophone);
}

void MatchTalk::OpenOrClose()
{
    const MLManager& session = MLManager::Instance();
    // A short loss of the line doesn't end the conversation.
    const bool isOpen = session.GetLocalUserState() >= MLState::kMasterIDReceived && !session.GetSeats().GetPlayers().empty() &&
                        !session.GetIsConcluded() && !session.GetIsSpectating();
    if (std::exchange(m_IsOpen, isOpen) != isOpen)
        isOpen ? Begin() : End();
}

void MatchTalk::Begin()
{
    m_OpponentsCommunicated.clear();
    ResuableUIContainer::Show<MultiplayerCommunicationPanel>();
}

void MatchTalk::End()
{
    SetPushed(false);
    m_Voice->SetMicrophone(VoiceRoom::None);
    m_Voice->SetSound(VoiceRoom::All);
    ResuableUIContainer::Hide<MultiplayerCommunicationPanel>();
}
