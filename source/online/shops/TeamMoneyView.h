#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Text;

// MC and MP of the ranked team, always up to date. A tap leads to where they are sold.
class TeamMoneyView : public Component
{
    REFLECTED(TeamMoneyView);

protected:
    void OnCreate() override;
    void OnEnable() override { Fill(); }

private:
    void Fill();
    void OpenShop();

    Handle<Text> m_MC;
    Handle<Text> m_MP;
};
