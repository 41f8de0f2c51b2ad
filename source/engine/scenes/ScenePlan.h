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

// A scene file made ready to be built any number of times: its parts are put in, its names looked up, its values read.
struct ScenePlan
{
    struct Value
    {
        const Field*          field = nullptr;
        std::shared_ptr<void> value;
    };

    // What a handle or listener names is found when the objects exist.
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
        std::optional<int>         layer;  // none: its parent's
        bool                       isActive = true;
        Vector3                    position = Zero;
        Quaternion                 rotation = NoRotation;
        Vector3                    scale{ 1, 1, 1 };
        std::vector<ComponentPlan> components;
        std::vector<ObjectPlan>    children;
    };

    std::vector<ObjectPlan>                       objects;
    std::vector<std::shared_ptr<const SceneText>> texts;  // that it was made of, for the next file that uses the same
};

// Where a plan finds what its file names.
struct SceneSources
{
    std::function<std::shared_ptr<const SceneText>(const std::string& path)> findText;   // without ending; none if missing
    AssetLoader                                                              loadAsset;  // empty: assets stay none
};

// Mistakes are reported with a remedy and left out; the rest counts.
ScenePlan MakeScenePlan(const std::shared_ptr<const SceneText>& text, const SceneSources& sources, TextProblems& problems);

// "Did you mean Center?", or the other remedy if no name is close.
std::string SuggestName(std::string_view wrong, const std::vector<std::string>& names, std::string_view otherwise);

// "m_TitleText", "titleText" and "TitleText" name the same field.
bool GetIsSameFieldName(std::string_view a, std::string_view b);
