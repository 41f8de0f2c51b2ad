/*
 * The manager creates all effects below its own object, and a request activates the matching ones
 * and deactivates the others. Each handler switches its object off as soon as its animator leaves
 * a state, which makes it ready for the next request.
 */
#include "ui/animation/VFXManager.h"

#include "core/logging/LoggerUtil.h"
#include "engine/animation/Animator.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"

REFLECT_ENUM(VFX_E, Four, Six, Wicket, CardUnlock)

REFLECT(VFXHandler)
{
    FIELD(m_Trigger);
}

REFLECT(VFXManager)
{}

void VFXHandler::OnCreate()
{
    if (Animator* animator = GetComponent<Animator>())
        animator->onStateLeft.Add(this, &VFXHandler::OnStateLeft);
}

void VFXHandler::Play()
{
    LoggerUtil::Log("Play VFX");
    // Switching off first is what makes a running effect start from the beginning.
    GetGameObject().SetActive(false);
    GetGameObject().SetActive(true);
}

void VFXHandler::OnStateLeft(const std::string& /*state*/)
{
    GetGameObject().SetActive(false);
    LoggerUtil::Log("OnAnimationComplete");
}

void VFXManager::OnCreate()
{
    MonoSingleton::OnCreate();
    // The base class must have run before this check. A duplicate manager creates no effects.
    if (!GetIsInstance())
        return;
    if (const std::shared_ptr<Template> effects = Resources::Get().Load<Template>("UI/Celebrations"))
        effects->Instantiate(&GetGameObject());
}

void VFXManager::PlayVFX(VFX_E effect)
{
    // The search has to include inactive objects, because an effect that has ended deactivates its
    // own.
    for (VFXHandler* handler : GetGameObject().GetAllBelow<VFXHandler>(true))
        if (handler->GetTrigger() == effect)
            handler->Play();
        else
            handler->GetGameObject().SetActive(false);
}
