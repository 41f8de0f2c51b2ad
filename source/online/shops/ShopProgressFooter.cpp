/*
 * Picks four random tips and shows them in an endless circle. OnEnable fills m_Messages once and
 * starts TipRoutine, which needs at least one message, since it indexes the list and divides by
 * its size.
 */
#include "online/shops/ShopProgressFooter.h"

#include "data/tables/EncryptedTable.h"
#include "data/tables/TipData.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Routine.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Text.h"

REFLECT(ShopProgressFooter)
{
    FIELD(m_TipText);
}

void ShopProgressFooter::OnEnable()
{
    constexpr std::size_t Tips = 4;
    std::vector<TipData>  tips;
    // Later visits keep the tips already picked. Each pick is independent, so a tip can appear
    // twice, and a table with fewer than four still fills the list.
    if (m_Messages.empty() && LoadTable("Data/MultiplayerTips", tips) && !tips.empty())
        while (m_Messages.size() < Tips)
            m_Messages.push_back(
                tips[static_cast<std::size_t>(Random::Other().Int(0, static_cast<int>(tips.size())))].Description);
    if (!m_Messages.empty())
        StartRoutine(TipRoutine());
}

Routine ShopProgressFooter::TipRoutine()
{
    constexpr float SecondsOfATip = 5, FadeSeconds = 0.25f;
    for (;;)
    {
        Text& text = *m_TipText.Get();
        text.SetText(m_Messages[m_ScrollPosition]);
        m_ScrollPosition = (m_ScrollPosition + 1) % m_Messages.size();  // at once: a screen that is left early goes on with it
        text.SetColor({ 1, 1, 1, 0 });
        Tweens::Get().Start({ text, &Text::GetColor, &Text::SetColor, Color{ 1, 1, 1, 1 }, FadeSeconds });
        // Counted from the start of the fade, so a tip is fully visible for 4.75 of its 5 seconds.
        co_await RealSeconds(SecondsOfATip);
    }
}
