/*
 * Sends each message to the log and then, if a panel exists, to the first one found, which drops
 * its oldest line when full and rewrites its text.
 */
#include "tools/menu/ReportPanel.h"

#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"

REFLECT(ReportPanel)
{
    FIELD(m_LinesText);
    FIELD(m_Count);
}

void ReportPanel::Write(const std::string& line)
{
    Log::Info(line);
    Show(line);
}

void ReportPanel::WriteError(const std::string& line)
{
    Log::Error(line);
    Show(line);
}

void ReportPanel::Show(const std::string& line)
{
    if (ReportPanel* panel = GameObject::FindFirst<ReportPanel>())
        panel->Add(line);
}

void ReportPanel::Add(std::string line)
{
    constexpr std::size_t MostCharacters = 125;

    // 125 characters stay whole; 126 become 129 with the dots. The log has the full line.
    if (line.size() > MostCharacters)
        line = line.substr(0, MostCharacters) + " ...";
    m_Lines.push_back(std::move(line));
    if (std::ssize(m_Lines) > m_Count)
        m_Lines.pop_front();
    std::string all;
    for (const std::string& one : m_Lines)
        all += one + '\n';
    m_LinesText.Get()->SetPlainText(all);
}
