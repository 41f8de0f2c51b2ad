#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;
class GreetingCardView;
class TravelToStadiumView;

// The trip through the host country to the next match: the map, the greeting cards of the town, and on to the press.
class UKMapView : public Component
{
    REFLECTED(UKMapView);

public:
    void OnSkip();  // also after the last card; only the first call counts

protected:
    void OnStart() override;

private:
    Handle<TravelToStadiumView> m_TravelToStadiumView;
    Handle<GreetingCardView>    m_GreetingCardView;
    Handle<GameObject>          m_SkipButton;  // while it is there, the next scene hasn't been asked for
};
