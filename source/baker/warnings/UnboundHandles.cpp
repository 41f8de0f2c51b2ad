#include "baker/warnings/Warnings.h"
#include "engine/reflection/Type.h"

#include <fmt/format.h>

namespace
{
bool GetHoldsHandles(const Type& type)
{
    return (type.GetKind() == Type::Kind::List ? *type.GetList().element : type).GetKind() == Type::Kind::Reference;
}

// As in SceneReader: m_TitleText finds "TitleText" anywhere below its object.
bool GetIsNamedBelow(const ScenePlan::ObjectPlan& object, const Field& field)
{
    return std::ranges::any_of(object.children, [&field](const ScenePlan::ObjectPlan& child) {
        return GetIsSameFieldName(field.name, child.name) || GetIsNamedBelow(child, field);
    });
}

void CheckHandles(const PlannedScene& scene, const ScenePlan::ObjectPlan& object, std::vector<Warning>& warnings)
{
    for (const ScenePlan::ComponentPlan& component : object.components)
        for (const Field& field : component.type->GetFields())
            if (GetHoldsHandles(*field.type) && !field.isOptional &&
                !std::ranges::count(component.references, &field, &ScenePlan::Reference::field) &&
                !GetIsNamedBelow(object, field))
                warnings.push_back({ scene.file, 0,
                                     fmt::format("{}::{} of \"{}\" finds no object. Bind it, or make it an OPTIONAL_FIELD.",
                                                 component.type->GetName(), field.name, object.name) });
    for (const ScenePlan::ObjectPlan& child : object.children)
        CheckHandles(scene, child, warnings);
}
}

std::vector<Warning> FindUnboundHandles(const std::vector<PlannedScene>& scenes)
{
    std::vector<Warning> warnings;
    for (const PlannedScene& scene : scenes)
        for (const ScenePlan::ObjectPlan& object : scene.plan.objects)
            CheckHandles(scene, object, warnings);
    return warnings;
}
