#pragma once

#include "engine/reflection/TextProblem.h"

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// field = value
struct SceneField
{
    std::string name;  // empty: an argument without a name
    std::string text;
    int         line = 0;
};

// + Component, with its fields
struct SceneComponent
{
    std::string             type;
    bool                    isAnother = false;  // ++ adds another one, while + changes the existing one
    std::vector<SceneField> fields;
    int                     line = 0;
};

// is Part(arguments)
struct ScenePartUse
{
    std::string             part;
    std::vector<SceneField> arguments;
};

struct SceneObject
{
    std::string                 name;
    std::vector<ScenePartUse>   parts;
    std::vector<SceneField>     fields;  // of the object, or of the component that has them
    std::vector<SceneComponent> components;
    std::vector<SceneObject>    children;
    int                         line = 0;
};

struct ScenePart
{
    SceneObject             object;
    std::vector<SceneField> parameters;  // with their defaults
};

// A parsed file with scenes, templates or parts; names aren't resolved yet. scenes/README.md describes the format. A line with
// a mistake is reported and left out.
struct SceneText
{
    std::string              file;  // "ui/Parts.scene"
    std::vector<SceneField>  used;  // paths of other files
    std::vector<SceneField>  constants;
    std::vector<ScenePart>   parts;
    std::vector<SceneObject> objects;
    TextProblems             problems;

    static std::shared_ptr<const SceneText> Read(std::string_view text, std::string_view file);
};
