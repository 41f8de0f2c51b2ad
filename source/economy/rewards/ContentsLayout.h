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

// Lists the contents of a pack, a kit bag, or the prize of an era.
class ContentsLayout : public Component
{
    REFLECTED(ContentsLayout);

public:
    struct Contents
    {
        std::string                 picture;
        std::string                 sign;  // used if there is no such picture
        std::string                 caption;
        std::vector<ItemAttributes> items;
        std::string                 productID;  // the store's product; while it isn't available, shows for how long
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
