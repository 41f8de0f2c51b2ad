#include "engine/drawing/Shader.h"

#include <deque>
#include <mutex>

namespace
{
// Protected by a mutex, because materials are read on any thread.
struct PropertyTable
{
    std::mutex                              mutex;
    std::deque<std::string>                 names;  // a deque, so that names don't move
    std::map<std::string, int, std::less<>> numbers;
};

// A function, because shaders are created before main, in any order.
PropertyTable& GetProperties()
{
    static PropertyTable table;
    return table;
}

std::vector<const Shader*>& GetShaders()
{
    static std::vector<const Shader*> shaders;
    return shaders;
}

std::string_view GetMainName(std::string_view name)
{
    if (name == "_MainTex")
        return "_BaseMap";
    if (name == "_Color")
        return "_BaseColor";
    return name;
}

unsigned FindUnusedFeatures(const Shader::Plan& plan)
{
    const auto mentions = [&](std::string_view word) {
        return plan.fragment.find(word) != std::string_view::npos || plan.vertex.find(word) != std::string_view::npos;
    };
    return (mentions("FindSun") ? 0 : ShaderFeature::Shadowed) | (mentions("CLOSE_UP") ? 0 : ShaderFeature::CloseUp) |
           (mentions("FLOODLIT") ? 0 : ShaderFeature::Floodlit);
}
}

PropertyName::PropertyName(std::string_view name)
{
    PropertyTable&        table = GetProperties();
    const std::lock_guard lock(table.mutex);
    name             = GetMainName(name);
    const auto found = table.numbers.find(name);
    if (found != table.numbers.end())
    {
        m_Number = found->second;
        return;
    }
    m_Number = static_cast<int>(table.names.size());
    table.names.emplace_back(name);
    table.numbers.emplace(name, m_Number);
}

const std::string& PropertyName::GetText() const
{
    PropertyTable&        table = GetProperties();
    const std::lock_guard lock(table.mutex);
    return table.names[static_cast<std::size_t>(m_Number)];
}

Shader::Shader(Plan plan)
    : m_Plan(std::move(plan))
    , m_UnusedFeatures(FindUnusedFeatures(m_Plan))
    , m_Number(static_cast<int>(GetShaders().size()))
{
    GetShaders().push_back(this);
}

const std::vector<const Shader*>& Shader::GetAll()
{
    return GetShaders();
}

const Shader* Shader::Find(std::string_view name)
{
    const auto found = std::find_if(GetShaders().begin(), GetShaders().end(),
                                    [name](const Shader* shader) { return shader->m_Plan.name == name; });
    return found != GetShaders().end() ? *found : nullptr;
}

unsigned Shader::GetFeatureOf(std::string_view keyword) const
{
    const auto found = std::find(m_Plan.keywords.begin(), m_Plan.keywords.end(), keyword);
    return found != m_Plan.keywords.end() ? 1u << (ShaderFeature::BitCount + (found - m_Plan.keywords.begin())) : 0;
}

unsigned Shader::KeepUsedFeatures(unsigned features) const
{
    // If sun shadows are on, they are softer in close pictures.
    const unsigned used = features & ~m_UnusedFeatures;
    return used & ShaderFeature::Shadowed ? features : used;
}
