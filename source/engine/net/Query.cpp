#include "engine/net/Query.h"

std::map<std::string, std::string, std::less<>> GetQueryFragments(std::string_view query)
{
    std::map<std::string, std::string, std::less<>> fragments;
    while (!query.empty())
    {
        const std::size_t end   = std::min(query.find('&'), query.size());
        std::string_view  piece = query.substr(0, end);
        query.remove_prefix(std::min(end + 1, query.size()));

        piece.remove_prefix(std::min(piece.find_first_not_of('?'), piece.size()));
        const std::size_t equals = piece.find('=');
        if (equals != std::string_view::npos && equals > 0)
            fragments.insert_or_assign(std::string(piece.substr(0, equals)), std::string(piece.substr(equals + 1)));
    }
    return fragments;
}
