#pragma once

#include "engine/Listeners.h"
#include "engine/sound/Microphone.h"
#include "engine/sound/SoundStream.h"
#include "online/talk/JitterBuffer.h"
#include "online/talk/VoiceCodec.h"

#include <map>
#include <set>
#include <string>

class RoomClient;

// To whom the player talks, or whom he hears.
enum class VoiceRoom { None, Team, All };

// The voice chat of the players in one room.
class VoiceChat
{
public:
    explicit VoiceChat(RoomClient& client);
    ~VoiceChat();
    VoiceChat(const VoiceChat&)            = delete;
    VoiceChat& operator=(const VoiceChat&) = delete;

    // False if there is no microphone.
    bool      SetMicrophone(VoiceRoom room);
    VoiceRoom GetMicrophone() const { return m_Microphone; }
    // While a key is held: talks to the players who were selected last, or to all. False without a microphone.
    bool      SetPushed(bool isPushed);
    void      SetSound(VoiceRoom room) { m_Sound = room; }
    VoiceRoom GetSound() const { return m_Sound; }

    // False if the microphone was unplugged. It is then switched off, or the player would believe that he is heard.
    bool Update(float realSeconds);

    bool GetIsSpeaking(const std::string& user) const;

    Listeners<const std::string&> onStartedSpeaking;  // another player, whom this one can hear

private:
    struct Speaker
    {
        JitterBuffer buffer;
        VoiceDecoder decoder;
        SoundStream  stream{ Voice::Rate };
        float        silentSeconds = 0;
    };

    bool GetWantsRecording() const { return m_IsPushed || m_Microphone != VoiceRoom::None; }
    bool UpdateRecording();
    void Record();
    void OnVoice(int number, const Bytes& packet);
    void Play(Speaker& speaker, float realSeconds);

    RoomClient&                    m_Client;
    Microphone                     m_Device;
    std::unique_ptr<VoiceEncoder>  m_Encoder;
    VoiceRoom                      m_Microphone   = VoiceRoom::None;
    VoiceRoom                      m_SpeaksTo     = VoiceRoom::All;  // the last choice, never None
    VoiceRoom                      m_Sound        = VoiceRoom::All;
    bool                           m_IsPushed     = false;
    std::uint16_t                  m_PacketCount  = 0;
    int                            m_QuietPackets = 0;
    std::map<std::string, Speaker> m_Speakers;  // by user
};
