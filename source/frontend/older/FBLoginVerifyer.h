#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <functional>

namespace Orvel::UI
{
// Only players with a login can use the multiplayer shop of the older store. Guests are asked to sign in first.
namespace FBLoginVerifyer
{
void Verify(bool networkSuccess, const std::function<void()>& onVerified);
}

class FBLoginFailedView : public AbstractAnimatableResuableUI
{
    REFLECTED(FBLoginFailedView);

protected:
    void OnShow() override;
    void OnHardwareBackClick() override { Close(); }

private:
    void OnClickSignOut();
};
}
