#pragma once

#include "core/singletons/Manager.h"
#include "online/talk/VoiceChat.h"

#include <memory>
#include <string>
#include <vector>

// Chat and voice between the players of an online match, from the moment they meet until one leaves. It shows the panel, and
// keeps the voice chat running across scenes.
class MatchTalk : public Manager<MatchTalk>
{
    REFLECTED(MatchTalk);

public:
    VoiceChat& GetVoice() { return *m_Voice; }
    void       SetMicrophone(VoiceRoom room);  // tells the player if there is no microphone

    // Other players than the opponent can only be reported if they have written or spoken.
    bool GetHasCommunicated(const std::string& user) const;
    void NoteOpponent(const std::string& user);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override { m_Voice.reset(); }  // before the line is closed

private:
    void OpenOrClose();
    void Begin();
    void End();
    void SetPushed(bool isPushed);

    std::unique_ptr<VoiceChat> m_Voice;
    std::vector<std::string>   m_OpponentsCommunicated;
    bool                       m_IsOpen   = false;
    bool                       m_IsPushed = false;  // whether the key to speak is held
};
