/*
 * Measures the reading and writing of reflected records and the building of objects from a scene
 * template. The types at the top are sample data, and their REFLECT blocks list the fields for the
 * JSON, graph and scene code. Each benchmark prepares its input before the loop and runs with two
 * sizes, the second twice the first, so that the growth of the time can be seen.
 */
#include "engine/app/Engine.h"
#include "engine/reflection/Graph.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/SceneReader.h"

#include <benchmark/benchmark.h>

namespace
{
// As wide as the tables of the match are.
struct ShotRow
{
    std::string        shot = "CoverDrive", clip = "Elvane_cover_drive_v2";
    int                shotId = 17, animationId = 17, cell = 240, family = 2;
    float              contactSeconds = 0.62f, reachMetres = 1.31f, speedKmh = 84.5f, loftDegrees = 12.25f;
    bool               isMirrored = false, isLofted = true;
    std::vector<float> timings{ 0.1f, 0.25f, 0.4f };
};

struct Profile
{
    std::vector<std::shared_ptr<ShotRow>> rows;
    std::map<std::string, std::any>       cache;
};

struct Mark final : Component
{
    Handle<Mark> m_Name;
    std::string  text;
};
}

REFLECT(ShotRow)
{
    FIELD(shot);
    FIELD(clip);
    FIELD(shotId);
    FIELD(animationId);
    FIELD(cell);
    FIELD(family);
    FIELD(contactSeconds);
    FIELD(reachMetres);
    FIELD(speedKmh);
    FIELD(loftDegrees);
    FIELD(isMirrored);
    FIELD(isLofted);
    FIELD(timings);
}

REFLECT(Profile)
{
    FIELD(rows);
    FIELD(cache);
}

REFLECT(Mark)
{
    FIELD(m_Name);
    FIELD(text);
}

namespace
{
void ReadTables(benchmark::State& state)
{
    const std::string text = WriteJson(std::vector<ShotRow>(400));
    // The argument counts tables, not rows: 40 tables of 400 rows are 16,000 rows in one
    // iteration.
    for (auto _ : state)
        for (int i = 0; i < state.range(); ++i)
        {
            std::vector<ShotRow> table;
            benchmark::DoNotOptimize(ReadJson(text, table));
        }
    state.SetLabel("100 ms");
}
BENCHMARK(ReadTables)->Name("tables of 400 rows read as JSON")->Arg(40)->Arg(80)->Unit(benchmark::kMillisecond);

void WriteProfile(benchmark::State& state)
{
    Profile profile;
    for (int i = 0; i < state.range(); ++i)
    {
        // Every entry points to an object of its own, so there are as many rows to write as
        // entries, not one row referred to many times.
        profile.rows.push_back(std::make_shared<ShotRow>());
        // The map holds std::any, so the type of a value, here int, is known only at run time.
        profile.cache["amount " + std::to_string(i)] = i;
    }
    for (auto _ : state)
        benchmark::DoNotOptimize(WriteGraph(profile));
    state.SetLabel("5 ms");
}
BENCHMARK(WriteProfile)->Name("records saved with a profile")->Arg(2000)->Arg(4000)->Unit(benchmark::kMillisecond);

void BuildRows(benchmark::State& state)
{
    Engine       engine({});
    TextProblems problems;
    const auto text = SceneText::Read("Row + Mark text = 1\n    Name + Mark text = Vell\n    Score + Mark text = 100\n", "Row");
    // The template is parsed and planned once, so the loop measures only what is done with the
    // finished plan.
    const ScenePlan plan = MakeScenePlan(text, {}, problems);
    for (auto _ : state)
    {
        GameObject& list = GameObject::Create("List");
        for (int i = 0; i < state.range(); ++i)
            SceneReader::Build(plan, &list);
        // Removing the rows is part of the measured time. Without it, each iteration would run
        // among the rows of all the earlier ones.
        list.DestroyNow();
        engine.RunFrame(0.01);
    }
    state.SetLabel("5 ms");
}
BENCHMARK(BuildRows)->Name("rows of a list from a template")->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);
}
