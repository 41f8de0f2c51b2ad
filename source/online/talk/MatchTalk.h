#pragma once

#include "core/singletons/Manager.h"
#include "online/talk/VoiceChat.h"

#include <memory>
#include <string>
#include <vector>

// What the players of an online match say to each other, from the moment they meet until one leaves: it shows the panel for that,
// and keeps the voices across scenes.
class MatchTalk : public Manager<MatchTalk>
{
    REFLECTED(MatchTalk);

public:
    VoiceChat& GetVoice() { return *m_Voice; }
    void       SetMicrophone(VoiceRoom room);  // tells the player why, if that can't be

    // Of the others, partners can only be reported after they have written or spoken.
    bool GetHasCommunicated(const std::string& user) const;
    void NoteOpponent(const std::string& user);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override { m_Voice.reset(); }  // while the line still is there

private:
    void Begin();
    void End();
    void SetPushed(bool isPushed);

    std::unique_ptr<VoiceChat> m_Voice;
    std::vector<std::string>   m_OpponentsCommunicated;
    bool                       m_IsOpen   = false;
    bool                       m_IsPushed = false;  // the key to speak
};
