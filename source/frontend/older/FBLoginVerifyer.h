#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <functional>

namespace Orvel::UI
{
// The multiplayer shop of the older store was for players with a login of their own. A guest is asked to sign in first.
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
