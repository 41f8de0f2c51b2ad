#include "tools/clips/ResourceNames.h"

#include "engine/resources/Resources.h"

std::vector<std::string> FindNames(std::string_view folder, std::string_view ending)
{
    std::vector<std::string> names = Resources::Get().GetPathsIn(folder, ending);
    for (std::string& name : names)
        name = name.substr(folder.size() + 1, name.size() - folder.size() - 1 - ending.size());
    return names;
}

std::vector<std::string> FindGrounds()
{
    return FindNames("scenes", "_Day.scene");
}
