#pragma once

#include "core/defines/ManagerTypes.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class GameObject;
class Icon;
class Image;
class Text;
struct GroundOffers;
struct StadiumData;

// The card of a ground: picture by day or night, names, and the price.
class StadiumInfo : public Component
{
    REFLECTED(StadiumInfo);

public:
    void UpdateUI(const StadiumData& ground, StadiumMode time, const GroundOffers& offers);

private:
    Handle<Image>      m_StadiumIcon;
    Handle<Image>      m_Frame;  // bronze, silver or gold
    Handle<Text>       m_StadiumName;
    Handle<Text>       m_City;
    Handle<GameObject> m_LockUI;
    Handle<Icon>       m_LockCurrency;
    Handle<Text>       m_LockPrice;
};
