/*
 * Hides a hint as soon as it is enabled if its key has been saved, and saves that key when the
 * hint is tapped.
 */
#include "modes/auctionhall/OnceNote.h"

#include "data/saves/CachedData.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "modes/auctionhall/TapPrompt.h"

REFLECT(OnceNote)
{
    FIELD(m_Key);
    FIELD(m_Prompt);
    METHOD(OnRead);
}

void OnceNote::OnEnable()
{
    if (CachedData::Get<int>(m_Key) != 0)
        GetGameObject().SetActive(false);
}

void OnceNote::OnRead()
{
    // A tap before the prompt appears saves nothing, so the hint isn't lost unread.
    if (!m_Prompt.Get()->GetIsShown())
        return;
    CachedData::Set(m_Key, 1);
    GetGameObject().SetActive(false);
}
