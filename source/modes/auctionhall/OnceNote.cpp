#include "modes/auctionhall/OnceNote.h"

#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "modes/auctionhall/TapPrompt.h"

REFLECT(OnceNote)
{
    FIELD(m_Preference);
    FIELD(m_Prompt);
    METHOD(OnRead);
}

void OnceNote::OnEnable()
{
    if (Preferences::Get().GetInt(m_Preference) != 0)
        GetGameObject().SetActive(false);
}

void OnceNote::OnRead()
{
    if (!m_Prompt.Get()->GetIsShown())
        return;
    Preferences::Get().SetInt(m_Preference, 1);
    GetGameObject().SetActive(false);
}
