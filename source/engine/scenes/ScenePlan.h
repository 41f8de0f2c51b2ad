#pragma once

#include "engine/Math.h"
#include "engine/reflection/ValueText.h"
#include "engine/scenes/SceneText.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class Type;
struct Field;

// A scene file that is ready to create objects any number of times: parts are combined, names resolved and values read.
struct ScenePlan
{
    struct Value
    {
        const Field*          field = nullptr;
        std::shared_ptr<void> value;
    };

    // The target of a handle or listener, which is searched when the objects exist.
    struct Reference
    {
        const Field* field = nullptr;
        std::string  text;
        std::string  file;
        int          line = 0;
    };

    struct ComponentPlan
    {
        const Type*            type      = nullptr;
        bool                   isEnabled = true;
        std::vector<Value>     values;
        std::vector<Reference> references;
    };

    struct ObjectPlan
    {
        std::string                name;
        std::string                tag;
        std::optional<int>         layer;  // none: that of its parent
        bool                       isActive = true;
        Vector3                    position = Zero;
        Quaternion                 rotation = NoRotation;
        Vector3                    scale{ 1, 1, 1 };
        std::vector<ComponentPlan> components;
        std::vector<ObjectPlan>    children;
    };

    std::vector<ObjectPlan>                       objects;
    std::vector<std::shared_ptr<const SceneText>> texts;  // the files from which it was made, for other plans that use them
};

// Functions that load the files named in a plan.
struct SceneSources
{
    std::function<std::shared_ptr<const SceneText>(const std::string& path)> findText;   // without extension; null if missing
    AssetLoader                                                              loadAsset;  // empty: assets stay null
};

// Mistakes are reported with a correction and left out; the rest is used.
ScenePlan MakeScenePlan(const std::shared_ptr<const SceneText>& text, const SceneSources& sources, TextProblems& problems);

// "Did you mean Center?", or `otherwise` if no name is similar.
std::string SuggestName(std::string_view wrong, const std::vector<std::string>& names, std::string_view otherwise);

// "m_TitleText", "titleText" and "TitleText" are the same field.
bool GetIsSameFieldName(std::string_view a, std::string_view b);
