#include "frontend/settings/CreditsRoll.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/ScrollView.h"

REFLECT(CreditsRoll)
{
    FIELD(m_RollSeconds);
}

void CreditsRoll::OnEnable()
{
    m_Rested = 0;
    GetComponent<ScrollView>()->SetPosition({ 0, 0 });
}

void CreditsRoll::OnFrame()
{
    constexpr float RestSeconds = 2;  // at the top and at the end

    ScrollView& view    = *GetComponent<ScrollView>();
    const float seconds = Clock::Get().GetUnscaledFrameSeconds();
    const float place   = view.GetPosition().y;
    const bool  isAtEnd = place >= 1;
    if ((isAtEnd || place <= 0) && (m_Rested += seconds) < RestSeconds)
        return;
    m_Rested = 0;
    view.SetPosition({ 0, isAtEnd ? 0 : std::max(place, 0.0f) + seconds / m_RollSeconds });
}
