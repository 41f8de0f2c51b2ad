#include "ui/kv/UiScreen.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "ui/kv/UiScreenManager.h"

REFLECT(kv::UiScreen)
{
    FIELD(m_HideOnBack);
    FIELD(m_ID);
    METHOD(Show);
    METHOD(OnBack);
}

namespace kv
{
void UiScreen::Show()
{
    if (GetIsActiveAndEnabled())
        UiScreenManager::Instance().ShowScreen(*this);
    else
        GetGameObject().SetActive(true);
}

void UiScreen::OnEnable()
{
    UiScreenManager::Instance().ShowScreen(*this);
}

void UiScreen::OnDisable()
{
    if (UiScreenManager::IsIntanceCreated())
        UiScreenManager::Instance().RemoveScreen(*this);
}

UiScreen* UiScreen::GetParentUIScreen() const
{
    const GameObject* parent = GetGameObject().GetParent();
    return parent ? parent->GetInParents<UiScreen>() : nullptr;
}

void UiScreen::ShowChildScreen(UiScreenID id)
{
    for (UiScreen* screen : GetGameObject().GetAllBelow<UiScreen>(true))
        if (screen != this && screen->pID() == id)
            return screen->Show();
}

void UiScreen::OnBack()
{
    if (m_HideOnBack)
        UiScreenManager::Instance().PopScreen();
}
}
