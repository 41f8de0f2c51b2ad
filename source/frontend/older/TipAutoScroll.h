#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class GameObject;

// Fills a part Pages, which turns automatically, with a page for each tip.
class TipAutoScroll : public Component
{
    REFLECTED(TipAutoScroll);

protected:
    void OnStart() override;

private:
    std::vector<std::string> m_Tips;
    Handle<GameObject>       m_TipWidget;  // the inactive sample of a page
};
