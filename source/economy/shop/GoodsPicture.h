#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class Icon;
class Image;
class ModelPicture;
struct ItemAttributes;

// The picture of an item in a shop: the part GoodsPicture of UI/Store/Shelf.
class GoodsPicture : public Component
{
    REFLECTED(GoodsPicture);

public:
    // `name` is that of models in UI/Pictures/Goods/, or of a picture in Store/, or "Heap3" for three of the item: its models
    // Coins_3, or else its icon. For items that the server has added it may also be a web address.
    void Show(const std::string& name, const ItemAttributes& item);

private:
    void Fetch(const std::string& address);

    std::string               m_Name;
    Handle<ModelPicture>      m_Models;
    Handle<Image>             m_Painting;
    Handle<Icon>              m_Single;
    std::vector<Handle<Icon>> m_Heap;  // from the back to the front
};
