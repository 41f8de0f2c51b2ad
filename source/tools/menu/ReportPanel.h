#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <deque>
#include <string>

class Text;

// Shows the latest messages of the page's tools. All messages are in the log.
class ReportPanel : public Component
{
    REFLECTED(ReportPanel);

public:
    static void Write(const std::string& line);  // also works without a page

private:
    void Add(std::string line);

    Handle<Text>            m_LinesText;
    int                     m_Count = 7;
    std::deque<std::string> m_Lines;
};
