#include "modes/worldcup/UKMapView.h"

#include "core/scenes/SceneLoader.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "modes/worldcup/GreetingCardView.h"
#include "modes/worldcup/TravelToStadiumView.h"

REFLECT(UKMapView)
{
    FIELD(m_TravelToStadiumView);
    FIELD(m_GreetingCardView);
    FIELD(m_SkipButton);
    METHOD(OnSkip);
}

void UKMapView::OnStart()
{
    const std::string stadium = Preferences::Get().GetText("StadiumAlloted", "London");
    m_TravelToStadiumView.Get()->UpdateView(
        stadium, [this, stadium] { m_GreetingCardView.Get()->Initialize(stadium, [this] { OnSkip(); }); });
}

void UKMapView::OnSkip()
{
    if (!m_SkipButton.Get()->GetIsActive())
        return;
    m_SkipButton.Get()->SetActive(false);
    Orvel::UI::SceneLoader::Instance().LoadScene(Defines::SceneID::WC19_PREMATCHCONF, Orvel::UI::LoadingScreenType::Default);
}
