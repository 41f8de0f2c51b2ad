#pragma once

#include "core/singletons/MonoSingleton.h"

#include <string>

enum class VFX_E { Four, Six, Wicket, CardUnlock };

// A full-screen effect. Its animator plays it in the first state; when that ends, the effect is over.
class VFXHandler : public Component
{
    REFLECTED(VFXHandler);

public:
    void  Play();  // starts again if it is already running
    VFX_E GetTrigger() const { return m_Trigger; }

protected:
    void OnCreate() override;

private:
    void OnStateLeft(const std::string& state);

    VFX_E m_Trigger = VFX_E::Four;
};

// Plays effects for events in a match, one at a time:
//
//     VFXManager::Instance().PlayVFX(VFX_E::Six);
//
// The effects are in content/UI/Celebrations.scene.
class VFXManager : public MonoSingleton<VFXManager>
{
    REFLECTED(VFXManager);

public:
    void PlayVFX(VFX_E effect);

protected:
    void OnCreate() override;
};
