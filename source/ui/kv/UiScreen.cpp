/*
 * Ties a screen's activation to the manager's stack: enabling the object pushes the screen and
 * disabling it takes it off.
 */
#include "ui/kv/UiScreen.h"

#include "core/logging/LoggerUtil.h"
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
    // SetActive on an active object would not run OnEnable again, so an open screen is moved to
    // the front directly.
    if (GetIsActiveAndEnabled())
        UiScreenManager::Instance().ShowScreen(*this);
    else
        GetGameObject().SetActive(true);
}

void UiScreen::OnEnable()
{
    LoggerUtil::Log("Screen Enter... : " + GetGameObject().GetName());
    UiScreenManager::Instance().ShowScreen(*this);
}

void UiScreen::OnDisable()
{
    LoggerUtil::Log("Screen Exit... : " + GetGameObject().GetName());
    if (UiScreenManager::IsIntanceCreated())
        UiScreenManager::Instance().RemoveScreen(*this);
}

void UiScreen::OnBack()
{
    if (m_HideOnBack)
        UiScreenManager::Instance().PopScreen();
}
}
