#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;
class GreetingCardView;
class TravelToStadiumView;

// The way to the next match in the host country: the map, the town's postcards, and then the press conference.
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
    Handle<GameObject>          m_SkipButton;  // visible until the next scene is requested
};
