#pragma once

#include "core/defines/ItemAttributes.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class Icon;
class Image;
class RewardList;
class Text;

// Shows what something holds: a pack, a kit bag, the end of an era.
class ContentsLayout : public Component
{
    REFLECTED(ContentsLayout);

public:
    struct Contents
    {
        std::string                 picture;
        std::string                 sign;  // of content/UI/Icons.json, if there is no such picture
        std::string                 caption;
        std::vector<ItemAttributes> items;
        std::string                 productID;  // of the store: until it is sold again, it says how long that takes
    };
    void Show(const Contents& contents);

protected:
    void OnFrame() override;

private:
    Handle<Image>      m_Picture;
    Handle<Icon>       m_PictureSign;
    Handle<Text>       m_Caption;
    Handle<RewardList> m_Items;
    Handle<Text>       m_TimerText;
    std::string        m_ProductID;
};
