#include "server/rooms/Filter.h"

#include <algorithm>
#include <regex>

std::optional<Filter> Filter::Parse(const std::string& text)
{
    constexpr std::size_t   Longest = 128;
    static const std::regex one(R"-((\w+) = "true" AND (\w+) = (-?\d{1,9}))-");
    static const std::regex two(R"-((\w+) = "true" AND \((\w+) = (-?\d{1,9}) OR \2 = (-?\d{1,9})\))-");

    Filter      filter;
    std::smatch parts;
    if (text.empty())
        return filter;
    if (text.size() > Longest || !(std::regex_match(text, parts, one) || std::regex_match(text, parts, two)))
        return std::nullopt;

    filter.m_FlagKey   = parts[1];
    filter.m_NumberKey = parts[2];
    for (std::size_t part = 3; part < parts.size(); ++part)
        filter.m_Numbers.push_back(std::stoi(parts[part]));
    return filter;
}

bool Filter::GetMatches(const Protocol::Table& properties) const
{
    if (m_Numbers.empty())
        return true;
    const std::int32_t* number = properties.Find<std::int32_t>(m_NumberKey);
    return properties.Get<std::string>(m_FlagKey) == "true" && number && std::ranges::count(m_Numbers, *number) > 0;
}
