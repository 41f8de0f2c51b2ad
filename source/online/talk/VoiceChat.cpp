/*
 * Carries voices from the microphone to the room, and from the room to one sound stream for each
 * speaker. Update drives both ways and has to be called regularly: it records, encodes and sends,
 * then fills the streams. OnVoice merely files arriving packets in the speaker's jitter buffer,
 * and Play decodes them when their turn comes. The device records while a room is selected or the
 * key is held, and both setters take their change back if it can't start.
 */
#include "online/talk/VoiceChat.h"

#include "online/rooms/RoomClient.h"
#include "online/session/MLManager.h"

#include <cmath>

namespace
{
constexpr std::size_t NumberBytes     = 2;    // the number of the packet, in front of its sound
constexpr float       QuietLevel      = 250;  // of 32767: the noise of a room in which nobody speaks
constexpr int         MostQuietAtEnd  = 8;    // packets, because speech has pauses
constexpr float       SecondsAhead    = 0.13f;
constexpr float       SecondsToSilent = 0.5f;

// The root of the mean square. The sum is a double, because 1440 samples of full loudness add up
// to about 1.5e12, far beyond 32 bits.
float GetLevel(const Voice::Samples& samples)
{
    double sum = 0;
    for (const std::int16_t sample : samples)
        sum += static_cast<double>(sample) * sample;
    return static_cast<float>(std::sqrt(sum / static_cast<double>(samples.size())));
}
}

VoiceChat::VoiceChat(RoomClient& client)
    : m_Client(client)
{
    m_Client.onVoice.Add(this, &VoiceChat::OnVoice);
}

VoiceChat::~VoiceChat()
{
    m_Client.onVoice.RemoveAll(this);
}

bool VoiceChat::SetMicrophone(VoiceRoom room)
{
    m_Microphone = room;
    // None keeps the last choice, which the key uses later.
    if (room != VoiceRoom::None)
        m_SpeaksTo = room;
    if (UpdateRecording())
        return true;
    m_Microphone = VoiceRoom::None;
    return false;
}

bool VoiceChat::SetPushed(bool isPushed)
{
    m_IsPushed = isPushed;
    if (UpdateRecording())
        return true;
    m_IsPushed = false;
    return false;
}

bool VoiceChat::UpdateRecording()
{
    if (GetWantsRecording())
        return m_Device.Start(Voice::Rate);
    m_Device.Stop();
    return true;
}

bool VoiceChat::Update(float realSeconds)
{
    // Drops buffers and decoders too, so that nothing of an old room is played in the next.
    if (m_Client.GetState() != RoomClient::State::InRoom)
        m_Speakers.clear();
    const bool isLost = m_Device.GetIsLost();
    if (isLost)
    {
        // Must come first, or SetMicrophone would find the key still held and start the device
        // again.
        m_IsPushed = false;
        SetMicrophone(VoiceRoom::None);
    }
    Record();
    for (auto& [user, speaker] : m_Speakers)
        Play(speaker, realSeconds);
    return !isLost;
}

void VoiceChat::Record()
{
    if (!m_Device.GetIsRecording())
        return;
    if (!m_Encoder)
        m_Encoder = std::make_unique<VoiceEncoder>();
    for (Voice::Samples samples{}; m_Device.Read(samples);)
    {
        // Eight quiet packets, 0.48 seconds, are still sent after speech. From the ninth on they
        // are read and dropped, until a loud one sets the count to 0.
        m_QuietPackets = GetLevel(samples) < QuietLevel ? m_QuietPackets + 1 : 0;
        if (m_QuietPackets > MostQuietAtEnd)
            continue;
        const Bytes sound = m_Encoder->Encode(samples);
        // The low byte comes first: packet 300 begins with 44 and 1. Dropped quiet packets take no
        // number, so a pause doesn't look like a loss. After 65535 the count goes on at 0.
        Bytes       packet{ static_cast<std::byte>(m_PacketCount & 255), static_cast<std::byte>(m_PacketCount >> 8) };
        packet.insert(packet.end(), sound.begin(), sound.end());
        ++m_PacketCount;
        m_Client.Speak(std::move(packet), m_SpeaksTo == VoiceRoom::Team);
    }
}

void VoiceChat::OnVoice(int number, const Bytes& packet)
{
    const RoomView&   room   = m_Client.GetRoom();
    const RoomPlayer* player = room.Find(number);
    if (!player || packet.size() <= NumberBytes || m_Sound == VoiceRoom::None ||
        (m_Sound == VoiceRoom::Team && !MLManager::Instance().GetSeats().GetIsOnOwnSide(player->user)))
        return;
    // Asked before the next line, which may create the speaker with no silent time, and he would
    // then count as speaking already.
    const bool isNew   = !GetIsSpeaking(player->user);
    Speaker&   speaker = m_Speakers[player->user];
    speaker.buffer.Add(static_cast<std::uint16_t>(std::to_integer<int>(packet[0]) | std::to_integer<int>(packet[1]) << 8),
                       Bytes(packet.begin() + NumberBytes, packet.end()));
    speaker.silentSeconds = 0;
    if (isNew)
        onStartedSpeaking.Call(player->user);
}

void VoiceChat::Play(Speaker& speaker, float realSeconds)
{
    speaker.silentSeconds += realSeconds;
    // The elapsed time is passed in the first round only, or a frame that takes several packets
    // would count it several times.
    for (float waited = realSeconds; speaker.stream.GetNeedsMore(SecondsAhead); waited = 0)
    {
        const std::optional<JitterBuffer::Turn> turn = speaker.buffer.Take(waited);
        if (!turn)
            return;
        Voice::Samples samples{};
        if (speaker.decoder.Decode(turn->packet ? &*turn->packet : nullptr, samples))
            speaker.stream.Play(samples);
    }
}

bool VoiceChat::GetIsSpeaking(const std::string& user) const
{
    const auto speaker = m_Speakers.find(user);
    // Speakers stay in the map when they fall silent, so the time since their last packet decides.
    return speaker != m_Speakers.end() && speaker->second.silentSeconds < SecondsToSilent;
}
