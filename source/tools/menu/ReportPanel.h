#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <deque>
#include <string>

class Text;

// What the tools of a page have to tell: the last lines here, all of them in the log.
class ReportPanel : public Component
{
    REFLECTED(ReportPanel);

public:
    static void Write(const std::string& line);  // also without a page

private:
    void Add(std::string line);

    Handle<Text>            m_LinesText;
    int                     m_Count = 7;
    std::deque<std::string> m_Lines;
};
