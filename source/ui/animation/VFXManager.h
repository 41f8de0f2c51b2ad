#pragma once

#include "core/singletons/MonoSingleton.h"

#include <string>

enum class VFX_E { Four, Six, Wicket, CardUnlock };

// One celebration, as large as the screen. Its animator's first state is the film; when it is left, the effect is over.
class VFXHandler : public Component
{
    REFLECTED(VFXHandler);

public:
    void  Play();  // from its beginning, also when it is under way
    VFX_E GetTrigger() const { return m_Trigger; }

protected:
    void OnCreate() override;

private:
    void OnStateLeft(const std::string& state);

    VFX_E m_Trigger = VFX_E::Four;
};

// Celebrates what happens in play, one thing at a time:
//
//     VFXManager::Instance().PlayVFX(VFX_E::Six);
//
// The effects stand in content/UI/Celebrations.scene.
class VFXManager : public MonoSingleton<VFXManager>
{
    REFLECTED(VFXManager);

public:
    void PlayVFX(VFX_E effect);

protected:
    void OnCreate() override;
};
