/*
 * Turns a parsed scene text into a plan of objects, components, typed values and references. It
 * first gathers the file and all files it uses. Apply then merges parts, fields, components and
 * children into drafts, which still hold text with the $names replaced. Resolve reads that text
 * into values only when a top object is complete, so that later descriptions can override earlier
 * ones. Mistakes don't stop the work: each is added to the problems with its file and line, and
 * the rest is still planned. The functions at the end compare names, for suggestions and for loose
 * spelling of fields.
 */
#include "engine/scenes/ScenePlan.h"

#include "engine/Words.h"
#include "engine/reflection/Assign.h"
#include "engine/reflection/TypeBuilder.h"
#include "engine/scenes/Component.h"
#include "engine/scenes/GameObject.h"

#include <cctype>
#include <fmt/format.h>
#include <numeric>
#include <set>

namespace
{
// Apply counts a level for each part and also for each child, starting with 0 at the top object.
constexpr int DeepestPart = 50;  // nested parts; beyond this they contain themselves

// Limits parts that use each other repeatedly, which would double at each level. Measured in characters; the largest real file
// needs a hundredth.
constexpr std::size_t MostWork     = 20'000'000;
// Charged for each call of Apply, so at most 100,000 calls fit into the limit. If each part uses
// the next one twice, the calls add up to 131,071 at depth 16, so this limit acts long before
// DeepestPart.
constexpr std::size_t WorkOfObject = 200;
constexpr int         LayerCount   = 32;  // cameras and rays have a bit for each

// All objects on a canvas have this component, so its fields can be written without its name, like those of the object.
constexpr std::string_view CanvasPlace = "UiRect";

// A field's text after replacing parameters, and its place in the file.
struct DraftField
{
    std::string name;
    std::string text;
    std::string file;
    int         line = 0;
};

// Fields stay in the order in which they were applied and may repeat. Resolve goes through them in
// this order, so the last readable value of a field counts.
struct DraftComponent
{
    const Type*             type = nullptr;
    std::vector<DraftField> fields;
};

// An object while its parts are being combined.
struct DraftObject
{
    std::string                 name;
    std::vector<DraftField>     fields;
    std::vector<DraftComponent> components;
    std::vector<DraftObject>    children;
};

// The meaning of $names in a part.
struct Scope
{
    // The file whose text is being read, for the place of problems. The plan's list of texts keeps
    // it in memory.
    const SceneText*                   text   = nullptr;
    std::map<std::string, std::string> values = {};
};

// These point into a text that the plan's list owns, so they stay valid during the whole run.
struct FoundPart
{
    const SceneObject*             object     = nullptr;
    const std::vector<SceneField>* parameters = nullptr;  // null for an object of another file
    const SceneText*               text       = nullptr;
};

// Serves for one run only, because Run moves the plan out at its end.
class Planner
{
public:
    Planner(const SceneSources& sources, TextProblems& problems)
        : m_Sources(sources)
        , m_Problems(problems)
    {}

    ScenePlan Run(const std::shared_ptr<const SceneText>& text)
    {
        // Must come first: constants and parts are looked up in the list of texts that this fills.
        AddText(text);
        const Scope scope = MakeScope(*text);
        for (const SceneObject& object : text->objects)
        {
            DraftObject draft{ .name = object.name };
            Apply(object, scope, draft, 0);
            m_Plan.objects.push_back(Resolve(draft));
        }
        return std::move(m_Plan);
    }

private:
    void Report(const SceneText& text, int line, std::string problem) { Report({ line, std::move(problem), text.file }); }
    void Report(const DraftField& field, std::string problem) { Report({ field.line, std::move(problem), field.file }); }

    // Reported only once, although a mistake in a part occurs wherever the part is used.
    void Report(TextProblem problem)
    {
        // The text is part of the key, so one line can still report different problems, for
        // example when a part gets different arguments. The set gets a copy before the problem is
        // moved.
        if (m_Reported.emplace(problem.file, problem.line, problem.text).second)
            m_Problems.push_back(std::move(problem));
    }

    // Returns false as soon as the limit is exceeded.
    bool Spend(std::size_t work, const SceneText& text, int line)
    {
        // Once the limit is exceeded, further calls add and report nothing. So only the call that
        // crosses it reports the problem, and the callers return one after the other.
        if (m_Work > MostWork)
            return false;
        m_Work += work;
        if (m_Work > MostWork)
            Report(text, line, "parts within parts grow without end here, and the rest is left out. Use fewer.");
        return m_Work <= MostWork;
    }

    // Also adds the files that it uses.
    void AddText(const std::shared_ptr<const SceneText>& text)
    {
        // Compares pointers, not contents. Since a text enters the list before the files it uses,
        // two files that use each other don't recurse without end, provided that findText returns
        // the same pointer for the same file.
        if (std::ranges::find(m_Plan.texts, text) != m_Plan.texts.end())
            return;
        m_Plan.texts.push_back(text);
        std::ranges::copy(text->problems, std::back_inserter(m_Problems));
        for (const SceneField& used : text->used)
            if (const std::shared_ptr<const SceneText> other = m_Sources.findText(used.text))
                AddText(other);
            else
                Report(*text, used.line,
                       fmt::format("there is no file {}.scene. Correct the path, which begins in content/.", used.text));
    }

    Scope MakeScope(const SceneText& text) const
    {
        Scope scope{ .text = &text };
        // The first definition wins, and the main file is first in the list. If it sets gap to 8
        // and a used file sets gap to 4, parts of the used file get 8 too.
        for (const std::shared_ptr<const SceneText>& one : m_Plan.texts)
            for (const SceneField& constant : one->constants)
                scope.values.try_emplace(constant.name, constant.text);
        return scope;
    }

    FoundPart FindPart(const std::string& name) const
    {
        // The first match wins, so a part of the main file hides a part of the same name in a used
        // file. Within one file, parts come before objects.
        for (const std::shared_ptr<const SceneText>& text : m_Plan.texts)
        {
            for (const ScenePart& part : text->parts)
                if (part.object.name == name)
                    return { &part.object, &part.parameters, text.get() };
            // Other files can use a template as a part.
            if (text != m_Plan.texts.front())
                for (const SceneObject& object : text->objects)
                    if (object.name == name)
                        return { &object, nullptr, text.get() };
        }
        return {};
    }

    std::vector<std::string> GetPartNames() const
    {
        std::vector<std::string> names;
        for (const std::shared_ptr<const SceneText>& text : m_Plan.texts)
            for (const ScenePart& part : text->parts)
                names.push_back(part.object.name);
        return names;
    }

    // Applies the file's description of an object to what is already there.
    void Apply(const SceneObject& object, const Scope& scope, DraftObject& draft, int depth)
    {
        if (!Spend(WorkOfObject, *scope.text, object.line))
            return;
        if (depth > DeepestPart)
            return Report(*scope.text, object.line, fmt::format("{} contains itself. Take it out of itself.", object.name));

        // Parts are applied before the object's own fields, components and children, so that what
        // the object says itself comes later and overrides them. A later part overrides an earlier
        // one in the same way.
        for (const ScenePartUse& use : object.parts)
        {
            const FoundPart part = FindPart(use.part);
            if (part.object)
                Apply(*part.object, MakePartScope(part, use, scope), draft, depth + 1);
            else
                Report(*scope.text, object.line,
                       fmt::format("there is no part {}. {}", use.part,
                                   SuggestName(use.part, GetPartNames(),
                                               "Define it with \"part NAME\", or \"use\" the file that has it.")));
        }

        AddFields(draft.fields, object.fields, scope);
        for (const SceneComponent& component : object.components)
            ApplyComponent(component, scope, draft);
        for (const SceneObject& child : object.children)
        {
            const std::string name  = PutIn(child.name, scope, child.line);
            // A child with the name of an existing one extends it, which is how an object changes
            // a child that came from a part. Names are compared after their parameters are
            // replaced.
            const auto        found = std::ranges::find(draft.children, name, &DraftObject::name);
            DraftObject&      under = found != draft.children.end() ? *found : draft.children.emplace_back();
            under.name              = name;
            // The reference to the child stays valid during this call, because the call adds only
            // to the child's own list and not to the list that contains it.
            Apply(child, scope, under, depth + 1);
        }
    }

    Scope MakePartScope(const FoundPart& part, const ScenePartUse& use, const Scope& outer)
    {
        static const std::vector<SceneField> s_None;
        // An object of another file has no parameters, so each argument given to it is reported.
        const std::vector<SceneField>&       parameters = part.parameters ? *part.parameters : s_None;
        Scope                                scope      = MakeScope(*part.text);
        // A default value can use constants and the parameters before it. It sees their defaults,
        // because arguments are filled in later: with width = 100 and height = $width, the
        // argument width = 200 leaves height at 100.
        for (const SceneField& parameter : parameters)
            scope.values[parameter.name] = PutIn(parameter.text, scope, parameter.line);

        std::size_t next = 0;
        for (const SceneField& argument : use.arguments)
        {
            // Arguments without a name fill the parameters in order, and named ones don't count:
            // in 10, width = 5, 20 the 20 goes to the second parameter. The minimum keeps surplus
            // arguments at the end iterator, which is reported below like an unknown name.
            const auto parameter = argument.name.empty()
                                       ? parameters.begin() + static_cast<std::ptrdiff_t>(std::min(next++, parameters.size()))
                                       : std::ranges::find(parameters, argument.name, &SceneField::name);
            if (parameter != parameters.end())
                scope.values[parameter->name] = PutIn(argument.text, outer, argument.line);
            else
                Report(*outer.text, argument.line,
                       fmt::format("{} takes no \"{}\". It takes {}.", use.part,
                                   argument.name.empty() ? argument.text : argument.name, ListNames(parameters)));
        }
        return scope;
    }

    static std::string ListNames(const std::vector<SceneField>& parameters)
    {
        std::string names;
        for (const SceneField& parameter : parameters)
            names += (names.empty() ? "" : ", ") + parameter.name;
        return names.empty() ? "nothing" : names;
    }

    // Replaces $name with its value, and $$ with a dollar sign.
    std::string PutIn(std::string_view text, const Scope& scope, int line)
    {
        std::string result;
        // Over the limit the result is empty. The length of each inserted value is charged as
        // well, since values are what makes texts grow.
        if (!Spend(text.size(), *scope.text, line))
            return result;
        for (std::size_t i = 0; i < text.size(); ++i)
        {
            // Finds the end of a name, which is a letter followed by letters or digits. For other
            // characters, and for a dollar sign without a name, the end stays at the next
            // character. With gap = 8, "$5 $$x $gap" becomes "$5 $x 8".
            std::size_t end = i + 1;
            while (text[i] == '$' && end < text.size() &&
                   (std::isalpha(static_cast<unsigned char>(text[end])) ||
                    (end > i + 1 && std::isalnum(static_cast<unsigned char>(text[end])))))
                ++end;
            if (end == i + 1)
            {
                result += text[i];
                // Skips the second of two dollar signs, so that it doesn't begin a name.
                i += text[i] == '$' && end < text.size() && text[end] == '$' ? 1 : 0;
                continue;
            }
            const std::string name(text.substr(i + 1, end - i - 1));
            const auto        found = scope.values.find(name);
            if (found == scope.values.end())
                Report(
                    *scope.text, line,
                    fmt::format("${} has no value here. Define it with \"set {} = ...\", or make it a parameter of the part.",
                                name, name));
            else if (Spend(found->second.size(), *scope.text, line))
                result += found->second;
            // The loop's own increment then moves on to the first character after the name.
            i = end - 1;
        }
        return result;
    }

    void AddFields(std::vector<DraftField>& to, const std::vector<SceneField>& fields, const Scope& scope)
    {
        for (const SceneField& field : fields)
            to.push_back({ field.name, PutIn(field.text, scope, field.line), scope.text->file, field.line });
    }

    void ApplyComponent(const SceneComponent& component, const Scope& scope, DraftObject& draft)
    {
        const Type* type = Type::Find(component.type);
        if (!type || !type->GetIsComponent())
        {
            std::vector<std::string> names;
            for (const Type* one : Type::FindComponents())
                names.push_back(one->GetName());
            return Report(*scope.text, component.line,
                          fmt::format("there is no component {}. {}", component.type,
                                      SuggestName(component.type, names, "If this is a text, put it in quotes.")));
        }
        // Without isAnother, the fields go to the first component of this type that is already
        // there, perhaps from a part. So an object can change one field of a part's component
        // without repeating the others.
        DraftComponent* there = component.isAnother ? nullptr : FindComponent(draft, *type);
        if (!there)
            there = &draft.components.emplace_back(DraftComponent{ type, {} });
        AddFields(there->fields, component.fields, scope);
    }

    static DraftComponent* FindComponent(DraftObject& draft, const Type& type)
    {
        const auto found = std::ranges::find(draft.components, &type, &DraftComponent::type);
        return found != draft.components.end() ? &*found : nullptr;
    }

    // Must run GiveToComponent for all fields before it resolves the components, because that adds
    // fields to them and may add a component. These fields come after the ones written under the
    // component, and so override them.
    ScenePlan::ObjectPlan Resolve(DraftObject& draft)
    {
        ScenePlan::ObjectPlan object{ .name = draft.name };
        for (const DraftField& field : draft.fields)
            if (!SetOwnField(object, field))
                GiveToComponent(draft, field);
        for (const DraftComponent& component : draft.components)
            object.components.push_back(Resolve(component));
        for (DraftObject& child : draft.children)
            object.children.push_back(Resolve(child));
        return object;
    }

    // True if the object itself has this field, even if the value is wrong.
    bool SetOwnField(ScenePlan::ObjectPlan& object, const DraftField& field)
    {
        // Returns true for a wrong value too. Otherwise the caller would look for the field in the
        // components and report a second, misleading problem.
        const auto read = [&](auto& value) {
            const Type& type = DescribedType<std::remove_cvref_t<decltype(value)>>();
            if (!ReadValueText(type, &value, field.text, {}))
                ReportValue(field, type);
            return true;
        };
        if (field.name == "active")
            return read(object.isActive);
        if (field.name == "tag")
            return read(object.tag);
        if (field.name == "position")
            return read(object.position);
        if (field.name == "rotation")
            return read(object.rotation);
        if (field.name == "scale")
            return read(object.scale);
        if (field.name != "layer")
            return false;
        // Text that isn't a number becomes -1 and fails the range check like a number that is too
        // low. So 31 is accepted, while 32 and "abc" are reported and the layer stays as it was.
        const int layer = field.text == "UI" ? UiLayer : ReadNumber<int>(field.text).value_or(-1);
        if (layer >= 0 && layer < LayerCount)
            object.layer = layer;
        else
            Report(field,
                   fmt::format("layer can't be \"{}\". It is UI, or a whole number from 0 to {}.", field.text, LayerCount - 1));
        return true;
    }

    void ReportValue(const DraftField& field, const Type& type)
    {
        // For a list, the message describes one element, since the elements are what has to be
        // written correctly.
        const bool isList = type.GetKind() == Type::Kind::List;
        Report(field, fmt::format("{} can't be \"{}\". {} {}.", field.name, field.text, isList ? "Each value is" : "It is",
                                  DescribeExpected(isList ? *type.GetList().element : type)));
    }

    // Assigns a field of an object to the only component that has it: text = Hello, or Image.color = #FFF.
    void GiveToComponent(DraftObject& draft, const DraftField& field)
    {
        // Image.color gives the component Image and the field color. Without a dot, npos + 1 wraps
        // to 0, so the field is the whole name and the component stays empty.
        const std::size_t dot           = field.name.find('.');
        const std::string componentName = dot == std::string::npos ? "" : field.name.substr(0, dot);
        const std::string fieldName     = field.name.substr(dot + 1);

        std::vector<DraftComponent*> owners;
        // The switch of a component isn't a reflected field, so it needs the component's name, as
        // in Image.enabled. Without a name it would fit every component.
        const bool                   isSwitch = fieldName == "enabled" && !componentName.empty();
        for (DraftComponent& component : draft.components)
            if ((isSwitch || FindField(*component.type, fieldName)) &&
                (componentName.empty() || component.type->GetName() == componentName))
                owners.push_back(&component);
        // Adds the canvas component only when no component has the field. If the object already
        // had one, it would be among the owners, so this can't create a second. No pointers in
        // owners can break here either, because the list is still empty.
        if (const Type* place = Type::Find(CanvasPlace);
            owners.empty() && place && componentName.empty() && FindField(*place, fieldName))
            owners.push_back(&draft.components.emplace_back(DraftComponent{ place, {} }));

        if (owners.size() == 1)
        {
            // The prefix is dropped, but file and line are kept, so that a wrong value is later
            // reported where it was written.
            owners[0]->fields.push_back({ fieldName, field.text, field.file, field.line });
            return;
        }
        if (owners.empty())
            return Report(field, fmt::format("{} has no field {}. {}", draft.name, field.name,
                                             SuggestName(fieldName, GetFieldNames(draft), "Add the component that has it.")));
        Report(field, fmt::format("{} and {} of {} both have a field {}. Write {}.{}.", owners[0]->type->GetName(),
                                  owners[1]->type->GetName(), draft.name, fieldName, owners[0]->type->GetName(), fieldName));
    }

    static std::vector<std::string> GetFieldNames(const DraftObject& draft)
    {
        // Only for suggestions. These names must match those that SetOwnField compares.
        std::vector<std::string> names{ "active", "tag", "layer", "position", "rotation", "scale" };
        for (const DraftComponent& component : draft.components)
            for (const Field& field : component.type->GetFields())
                names.push_back(field.name);
        return names;
    }

    static const Field* FindField(const Type& type, std::string_view name)
    {
        // An exact name goes first, so that it isn't lost to an earlier field that only matches
        // loosely.
        if (const Field* exact = type.FindField(name))
            return exact;
        const auto found =
            std::ranges::find_if(type.GetFields(), [name](const Field& field) { return GetIsSameFieldName(field.name, name); });
        return found != type.GetFields().end() ? &*found : nullptr;
    }

    static bool GetIsReference(const Type& type)
    {
        return type.GetKind() == Type::Kind::Reference || type.GetKind() == Type::Kind::Listeners ||
               (type.GetKind() == Type::Kind::List && type.GetList().element->GetKind() == Type::Kind::Reference);
    }

    ScenePlan::ComponentPlan Resolve(const DraftComponent& draft)
    {
        ScenePlan::ComponentPlan component{ .type = draft.type };
        for (const DraftField& said : draft.fields)
        {
            const Field* field = FindField(*draft.type, said.name);
            // A component's own reflected field named enabled takes precedence over the switch.
            if (!field && said.name == "enabled")
            {
                if (!ReadValueText(DescribedType<bool>(), &component.isEnabled, said.text, {}))
                    ReportValue(said, DescribedType<bool>());
            }
            else if (!field)
            {
                std::vector<std::string> names;
                for (const Field& one : draft.type->GetFields())
                    names.push_back(one.name);
                Report(said, fmt::format("{} has no field {}. {}", draft.type->GetName(), said.name,
                                         SuggestName(said.name, names, fmt::format("It has {}.", fmt::join(names, ", ")))));
            }
            else if (GetIsReference(*field->type))
            {
                // Only the last text for a field is kept. It isn't checked here, and its file and
                // line go into the plan with it.
                std::erase_if(component.references,
                              [field](const ScenePlan::Reference& other) { return other.field == field; });
                component.references.push_back({ field, said.text, said.file, said.line });
            }
            else
                AddValue(component, *field, said);
        }
        return component;
    }

    void AddValue(ScenePlan::ComponentPlan& component, const Field& field, const DraftField& said)
    {
        std::shared_ptr<void> value = field.type->Make();
        // A value that can't be read returns before the old one is removed, so an earlier valid
        // value stays in the plan.
        if (!value || !ReadValueText(*field.type, value.get(), said.text, m_Sources.loadAsset))
            return ReportValue(said, *field.type);
        // Compares the addresses of the type's fields and not the names written in the file, so
        // color and m_Color replace each other.
        std::erase_if(component.values, [&field](const ScenePlan::Value& other) { return other.field == &field; });
        component.values.push_back({ &field, std::move(value) });
    }

    const SceneSources& m_Sources;
    TextProblems&       m_Problems;
    ScenePlan           m_Plan;
    std::size_t         m_Work = 0;

    std::set<std::tuple<std::string, int, std::string>> m_Reported;
};

// The number of letters that must change to turn one word into the other.
std::size_t MeasureDifference(std::string_view a, std::string_view b)
{
    // One row of the edit distance table is enough: entry j is the cost of turning the letters of
    // a read so far into the first j letters of b. At first no letter is read, so that cost is j.
    // If b is empty, the result is the length of a.
    std::vector<std::size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), std::size_t{ 0 });
    for (std::size_t i = 0; i < a.size(); ++i)
    {
        // Holds the old value to the upper left, which the new row would otherwise have
        // overwritten.
        std::size_t before = std::exchange(row[0], i + 1);
        for (std::size_t j = 0; j < b.size(); ++j)
        {
            const bool isSame =
                std::tolower(static_cast<unsigned char>(a[i])) == std::tolower(static_cast<unsigned char>(b[j]));
            const std::size_t change = before + (isSame ? 0 : 1);
            before                   = row[j + 1];
            // The cheapest of three ways: change or keep the letter, insert one from b, or remove
            // one from a. For "at" and "t" the entry becomes 1 after the a, and stays 1 after the
            // t, because equal letters cost nothing.
            row[j + 1]               = std::min({ change, row[j] + 1, row[j + 1] + 1 });
        }
    }
    return row.back();
}

std::string_view GetPlainName(std::string_view field)
{
    // Removes at most one prefix: m_Color becomes Color, and mb_Visible becomes Visible. The
    // result points into the text that was passed in.
    for (const std::string_view prefix : { "m_", "mb_", "_" })
        if (field.starts_with(prefix))
            return field.substr(prefix.size());
    return field;
}
}

ScenePlan MakeScenePlan(const std::shared_ptr<const SceneText>& text, const SceneSources& sources, TextProblems& problems)
{
    return Planner(sources, problems).Run(text);
}

std::string SuggestName(std::string_view wrong, const std::vector<std::string>& names, std::string_view otherwise)
{
    // Allows differences up to half the length of the wrong name, but at most 4. For "Imge" that
    // is 2, so "Image" with a difference of 1 is suggested. Among equally close names the first
    // stays, because only a smaller difference replaces it.
    std::size_t        least = std::min<std::size_t>(wrong.size() / 2, 4) + 1;
    const std::string* best  = nullptr;
    for (const std::string& name : names)
        if (const std::size_t difference = MeasureDifference(wrong, name); difference < least)
        {
            least = difference;
            best  = &name;
        }
    return best ? fmt::format("Did you mean {}?", *best) : std::string(otherwise);
}

bool GetIsSameFieldName(std::string_view a, std::string_view b)
{
    a = GetPlainName(a);
    b = GetPlainName(b);
    // Only the first letter may differ in case: m_Color matches color, but maxWidth doesn't match
    // maxwidth. The check for an empty name must come first, because substr(1) throws on an empty
    // text, and the equal sizes then cover b as well.
    return !a.empty() && a.size() == b.size() && a.substr(1) == b.substr(1) &&
           std::tolower(static_cast<unsigned char>(a[0])) == std::tolower(static_cast<unsigned char>(b[0]));
}
