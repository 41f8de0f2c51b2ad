#include "modes/auctionhall/TapPrompt.h"

#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/ui/Text.h"

#include <cmath>

REFLECT(TapPrompt)
{}

namespace
{
constexpr float SecondsToRead = 2;
constexpr float BlinkSeconds  = 0.5f;
}

void TapPrompt::Restart()
{
    m_Seconds = 0;
    GetComponent<Text>()->SetEnabled(false);
}

bool TapPrompt::GetIsShown() const
{
    return m_Seconds >= SecondsToRead;
}

void TapPrompt::OnFrame()
{
    m_Seconds += Clock::Get().GetUnscaledFrameSeconds();
    const bool isOn = std::fmod(m_Seconds - SecondsToRead, 2 * BlinkSeconds) < BlinkSeconds;
    GetComponent<Text>()->SetEnabled(GetIsShown() && isOn);
}
