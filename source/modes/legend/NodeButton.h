#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Button;
class Image;
class Text;

// A button below the cards of the innings, which jumps to three of them.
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
