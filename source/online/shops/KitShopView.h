#pragma once

#include "ui/framework/AnimatableState.h"

#include <vector>

class Crest;
class Text;
class UIGenericButton;
struct JerseyItemData;

// Jerseys and logos of the ranked team: what it wears, what it owns, and what it could buy.
class KitShopView : public Orvel::UI::AnimatableState
{
    REFLECTED(KitShopView);

public:
    void OnClickBack() override;

protected:
    void OnShow() override;

private:
    void Fill();
    void StepJersey(int step);
    void StepLogo(int step);
    void OnJerseyButton();  // buys it or wears it
    void OnLogoButton();

    Handle<Crest>           m_Preview;
    Handle<Text>            m_JerseyName;
    Handle<Text>            m_MC;
    Handle<UIGenericButton> m_JerseyButton;
    Handle<UIGenericButton> m_LogoButton;
    std::size_t             m_Jersey = 0;  // its place in the table
    int                     m_Logo   = 0;
};
