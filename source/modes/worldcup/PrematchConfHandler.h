#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class GameObject;
class Text;

// The captain answers the press before a match: two questions of three, a message and the way out. It stands beside the director
// of that scene, whose timeline calls its methods.
class PrematchConfHandler : public Component
{
    REFLECTED(PrematchConfHandler);

public:
    void SetDialog(const std::string& line);  // "Line3"
    void OnAnimationEnded();
    void OnSkip();  // the match begins; only the first call counts

protected:
    void OnStart() override;

private:
    Handle<GameObject>       m_DialogPanel;
    Handle<Text>             m_DialogText;
    std::vector<std::string> m_Dialogs;
    std::vector<std::string> m_Marks;  // of the timeline, which are still to be played
    bool                     m_IsSkipped = false;
};
