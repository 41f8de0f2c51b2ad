/*
 * Turns a finished plan into live objects in two passes. The first walks the plan from parents to
 * children, creates each object and component, assigns the values already read and notes each
 * component together with its plan. The second goes through these notes and sets handles, lists
 * and listeners, which needs the whole tree because a name may belong to an object made later.
 * Tests for handles and listeners also do the work: once one succeeds, the handle is set or the
 * listener added, so the search must stop there.
 */
#include "engine/scenes/SceneReader.h"

#include "engine/Log.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Hooks.h"

#include <charconv>
#include <fmt/format.h>

namespace
{
// A component whose references can only be set when the whole tree exists.
struct Unbound
{
    Component*                      component = nullptr;
    // Points into the ScenePlan given to Build, which must stay unchanged until binding is done.
    const ScenePlan::ComponentPlan* plan      = nullptr;
};

void ReportMissing(const ScenePlan::Reference& reference, std::string_view what)
{
    Log::Error(fmt::format("{}:{}: {} names {} \"{}\", which isn't there. It reads none.", reference.file, reference.line,
                           reference.field->name, what, reference.text));
}

using Fits = std::function<bool(GameObject& object)>;

// The first suitable object, searching level by level.
GameObject* FindBelow(std::vector<GameObject*> level, const Fits& fits)
{
    // Takes one depth at a time, so an object close to the start wins over a deeper one that fits
    // as well.
    while (!level.empty())
    {
        std::vector<GameObject*> next;
        for (GameObject* object : level)
        {
            if (fits(*object))
                return object;
            for (std::size_t i = 0; i < object->GetChildCount(); ++i)
                next.push_back(object->GetChild(i));
        }
        level = std::move(next);
    }
    return nullptr;
}

// Searches the descendants first, then around each ancestor, up to the roots.
GameObject* FindNearest(GameObject& from, const std::vector<GameObject*>& roots, const Fits& fits)
{
    if (GameObject* found = FindBelow(from.GetChildren(), fits))
        return found;
    // Starts with the object itself, then takes the whole tree below each ancestor, so a sibling
    // is found in the round of the parent. Subtrees already searched are simply tested again.
    for (GameObject* object = &from; object; object = object->GetParent())
        if (GameObject* found = FindBelow({ object }, fits))
            return found;
    return FindBelow(roots, fits);
}

bool GetIsNamed(const GameObject& object, std::string_view nameOrPath)
{
    // "Menu/Title" fits an object Title whose parent is Menu: the name after the last slash is
    // compared here, the rest with the parent. Nothing above the first name is checked, so a path
    // needn't begin at a root.
    const std::size_t slash = nameOrPath.rfind('/');
    if (slash == std::string_view::npos)
        return object.GetName() == nameOrPath;
    return object.GetName() == nameOrPath.substr(slash + 1) && object.GetParent() &&
           GetIsNamed(*object.GetParent(), nameOrPath.substr(0, slash));
}

// Sets the handle to the object, or to its component of the right type.
bool SetHandle(const Type& type, void* handle, GameObject& object)
{
    const ReferenceAccess& reference = type.GetReference();
    if (reference.set(handle, &object))
        return true;
    for (const std::unique_ptr<Component>& component : object.GetComponents())
        if (reference.set(handle, component.get()))
            return true;
    return false;
}

class Binder
{
public:
    explicit Binder(const std::vector<GameObject*>& roots)
        : m_Roots(roots)
    {}

    void Bind(const Unbound& unbound)
    {
        Component& component = *unbound.component;
        // A dynamic_cast to void* gives the start of the complete object, wherever its Component
        // base lies. BuildObject passes the same address to Field::In.
        void*      owner     = dynamic_cast<void*>(&component);
        for (const ScenePlan::Reference& reference : unbound.plan->references)
        {
            const Type& type  = *reference.field->type;
            void*       value = reference.field->In(owner);
            if (type.GetKind() == Type::Kind::Reference)
                BindHandle(component, type, value, reference.text, reference);
            else if (type.GetKind() == Type::Kind::Listeners)
                BindListeners(component, value, reference);
            else
                BindList(component, value, reference);
        }

        // A field counts as mentioned even if its text is none or its target wasn't found, so its
        // own name is not tried in these cases.
        for (const Field& field : component.GetType().GetFields())
            if (!std::ranges::count(unbound.plan->references, &field, &ScenePlan::Reference::field))
                BindByName(component.GetGameObject(), field, field.In(owner));
    }

private:
    void BindHandle(Component& component, const Type& type, void* handle, std::string_view name,
                    const ScenePlan::Reference& reference)
    {
        GameObject& self = component.GetGameObject();
        if (name == "none")
            return;
        if (name == "this" && SetHandle(type, handle, self))
            return;
        // Name and type must both fit: an object with the right name but without the wanted
        // component is passed over, and the search goes on.
        const auto fits = [&](GameObject& object) { return GetIsNamed(object, name) && SetHandle(type, handle, object); };
        if (!FindNearest(self, m_Roots, fits))
            ReportMissing(reference, "an object");
    }

    void BindList(Component& component, void* value, const ScenePlan::Reference& reference)
    {
        const ListAccess&                   list  = reference.field->type->GetList();
        const std::vector<std::string_view> names = SplitAtCommas(reference.text);
        // The list may not reach the size asked for, so the loop also stops at the count it really
        // has.
        list.resize(value, names.size());
        for (std::size_t i = 0; i < std::min(names.size(), list.count(value)); ++i)
            BindHandle(component, *list.element, list.at(value, i), names[i], reference);
    }

    // Accepts Object.Method, Component.Method, or only Method for the nearest object that has it; optionally with an argument.
    void BindListeners(Component& component, void* listeners, const ScenePlan::Reference& reference)
    {
        for (std::string_view said : SplitAtCommas(reference.text))
        {
            MessageArgument   argument;
            // In Score.Add(5) the bracket is at 9, so the argument is the one character from 10,
            // and Score.Add remains, with owner Score and method Add. The argument goes before the
            // dot is searched, or Add(1.5) would be split inside the number.
            const std::size_t open = said.find('(');
            if (open != std::string_view::npos && said.ends_with(')'))
                argument = ReadArgument(said.substr(open + 1, said.size() - open - 2));
            said                          = said.substr(0, open);
            const std::size_t      dot    = said.rfind('.');
            const std::string_view owner  = dot == std::string_view::npos ? "" : said.substr(0, dot);
            const std::string_view method = said.substr(dot == std::string_view::npos ? 0 : dot + 1);

            const auto fits = [&](GameObject& object) {
                return Listen(object, owner, method, argument, *reference.field->type, listeners);
            };
            // Unlike handles, listeners try their own object and then each ancestor alone, before
            // FindNearest looks at descendants and everything around.
            GameObject* around = &component.GetGameObject();
            while (around && !fits(*around))
                around = around->GetParent();
            if (!around && !FindNearest(component.GetGameObject(), m_Roots, fits))
                ReportMissing(reference, "a method");
        }
    }

    static bool Listen(GameObject& object, std::string_view owner, std::string_view name, const MessageArgument& argument,
                       const Type& type, void* listeners)
    {
        for (const std::unique_ptr<Component>& component : object.GetComponents())
        {
            const Method* method = component->GetType().FindMethod(name);
            if (!method || (!owner.empty() && !GetIsNamed(object, owner) && component->GetType().GetName() != owner))
                continue;
            // A copy, so that the type's own method stays as it is. The wrapper keeps the original
            // call and the argument by value, and ignores the argument it is called with.
            Method bound = *method;
            if (!std::holds_alternative<std::monostate>(argument))
                bound.call = [call = method->call, argument](void* target, const MessageArgument&) { call(target, argument); };
            type.GetListeners().add(listeners, *component, bound);
            return true;
        }
        return false;
    }

    static MessageArgument ReadArgument(std::string_view text)
    {
        const char* const end     = text.data() + text.size();
        int               integer = 0;
        float             real    = 0;
        // The whole text must be used up: 5 is an integer, 5.5 stops at the dot and becomes a
        // float, 5a fails both and stays text. The integer comes first because a float would
        // accept 5 too.
        if (std::from_chars(text.data(), end, integer).ptr == end)
            return integer;
        if (std::from_chars(text.data(), end, real).ptr == end)
            return real;
        return Unquote(text);
    }

    // m_TitleText gets "TitleText"; a list m_Tabs gets the children of "Tabs".
    static void BindByName(GameObject& self, const Field& field, void* value)
    {
        const Type& type = *field.type;
        if (type.GetKind() == Type::Kind::Reference)
            FindBelow(self.GetChildren(), [&](GameObject& object) {
                return GetIsSameFieldName(field.name, object.GetName()) && SetHandle(type, value, object);
            });
        else if (type.GetKind() == Type::Kind::List && type.GetList().element->GetKind() == Type::Kind::Reference)
            if (GameObject* group = FindBelow(
                    self.GetChildren(), [&](GameObject& object) { return GetIsSameFieldName(field.name, object.GetName()); }))
                FillList(type.GetList(), value, *group);
    }

    static void FillList(const ListAccess& list, void* value, GameObject& group)
    {
        // Each child is tried in the slot at count, which moves on only after a success. If only
        // the first of three children fits, a growing list is asked for 1, 2 and 2 slots, and the
        // last resize cuts it back to 1.
        std::size_t count = 0;
        for (GameObject* child : group.GetChildren())
        {
            if (!list.resize(value, count + 1) && count >= list.count(value))
                return;
            if (SetHandle(*list.element, list.at(value, count), *child))
                ++count;
        }
        list.resize(value, count);
    }

    const std::vector<GameObject*>& m_Roots;
};

// Notes the components of an object before those of its children, so binding later runs in the
// same order.
GameObject& BuildObject(const ScenePlan::ObjectPlan& plan, GameObject* parent, std::vector<Unbound>& unbound)
{
    GameObject& object = GameObject::Create(plan.name, parent);
    object.SetTag(plan.tag);
    object.SetLayer(plan.layer.value_or(object.GetLayer()));
    object.SetActive(plan.isActive);
    object.GetTransform().SetLocalPose(plan.position, plan.rotation);
    object.GetTransform().SetLocalScale(plan.scale);

    for (const ScenePlan::ComponentPlan& part : plan.components)
    {
        Component& component = *object.Add(*part.type);
        component.SetEnabled(part.isEnabled);
        for (const ScenePlan::Value& value : part.values)
            value.field->type->Assign(value.field->In(dynamic_cast<void*>(&component)), value.value.get());
        unbound.push_back({ &component, &part });
    }
    for (const ScenePlan::ObjectPlan& child : plan.children)
        BuildObject(child, &object, unbound);
    return object;
}
}

std::vector<GameObject*> SceneReader::Build(const ScenePlan& plan, GameObject* parent)
{
    // Locals end in reverse order, so this one lasts until both passes are over. It needs a name,
    // since a temporary would end on its own line.
    const Hooks::Building    building;
    std::vector<Unbound>     unbound;
    std::vector<GameObject*> built;
    for (const ScenePlan::ObjectPlan& object : plan.objects)
        built.push_back(&BuildObject(object, parent, unbound));

    Binder binder(built);
    for (const Unbound& component : unbound)
        binder.Bind(component);
    return built;
}
