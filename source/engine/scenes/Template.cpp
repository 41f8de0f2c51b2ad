#include "engine/scenes/Template.h"

#include "engine/Log.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/SceneReader.h"
#include "engine/time/SlowFrames.h"

namespace
{
std::shared_ptr<void> ReadText(const Bytes& bytes, std::string_view path)
{
    return std::const_pointer_cast<SceneText>(SceneText::Read(AsText(bytes), std::string(path) + ".scene"));
}
}

void Template::RegisterWith(Resources& resources)
{
    resources.Register<SceneText>({ .ending = ".scene", .parse = &ReadText, .finish = {} });
    resources.Register<Template>(
        { .ending = ".scene",
          .parse  = [&resources](const Bytes&, std::string_view path) -> std::shared_ptr<void> {
              const SceneSources sources{
                   .findText = [&](const std::string& used) { return resources.Load<SceneText>(used); },
                  .loadAsset = [&](std::type_index type, std::string_view asset) { return resources.Load(type, asset); },
              };
              const std::shared_ptr<const SceneText> text = resources.Load<SceneText>(path);
              if (!text)
                  return nullptr;

              TextProblems problems;
              const auto   made = std::make_shared<Template>();
              made->m_Plan      = MakeScenePlan(text, sources, problems);
              if (!problems.empty())
                  Log::Error(ToText(problems, path));
              return made->m_Plan.objects.empty() ? nullptr : made;
          },
          .finish = {} });
}

GameObject& Template::Instantiate(GameObject* parent) const
{
    const SlowFrames::Work work("copy of", m_Plan.objects.front().name);
    return *SceneReader::Build(m_Plan, parent).front();
}
