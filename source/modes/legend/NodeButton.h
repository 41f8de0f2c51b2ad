#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Button;
class Image;
class Text;

// Stands for three innings in the bar below their cards.
class NodeButton : public Component
{
    REFLECTED(NodeButton);

public:
    Button& GetButton() const;
    void    SetNode(int number, bool isPremium);
    void    HighlightNodeImage(bool isOn);

private:
    Handle<Text>  m_NodeNum;
    Handle<Image> m_NodeImg;
    bool          m_IsPremium = false;
};
