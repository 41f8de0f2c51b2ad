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
    // These also work without a page.
    static void Write(const std::string& line);
    static void WriteError(const std::string& line);

private:
    static void Show(const std::string& line);
    void        Add(std::string line);

    Handle<Text>            m_LinesText;
    int                     m_Count = 7;
    std::deque<std::string> m_Lines;
};
