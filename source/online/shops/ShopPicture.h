#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Crest;
class GoodsPicture;
class ModelPicture;
class PlayerPortrait;
struct ItemAttributes;
struct RankedPlayerDatum;

// The picture of an item in an online shop: the part ShopPicture of UI/Ranked/Shops.
class ShopPicture : public Component
{
    REFLECTED(ShopPicture);

public:
    void ShowJersey(int jersey);
    void ShowBat(int sticker);
    void ShowLogo(int logo);                                              // in the colours of the team's jersey
    void ShowGoods(const std::string& name, const ItemAttributes& item);  // see GoodsPicture
    void ShowPlayer(const RankedPlayerDatum& card);

private:
    void ShowOnly(const GameObject* part);

    Handle<ModelPicture>   m_Models;
    Handle<GoodsPicture>   m_Goods;
    Handle<Crest>          m_Shield;
    Handle<PlayerPortrait> m_Face;
    std::string            m_Shown;  // the current picture, so that models are photographed only once
};
