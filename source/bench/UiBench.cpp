#include "engine/app/Engine.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"

#include <benchmark/benchmark.h>

namespace
{
// Layout, shaping and collecting; what the graphics card does comes on top. A tenth of the elements are texts, and all
// of them change in every frame.
void PrepareScreen(benchmark::State& state)
{
    Engine             engine({ .width = 1920, .height = 1080 });
    GameObject&        canvas = GameObject::Create("Canvas");
    std::vector<Text*> texts;
    canvas.Add<Canvas>();
    for (int i = 0; i < state.range(); ++i)
    {
        GameObject& object = GameObject::Create("Element", &canvas);
        UiRect::Of(object).SetSize({ 100, 30 });
        if (i % 10 == 0)
            texts.push_back(&object.Add<Text>());
        else
            object.Add<Image>();
    }
    engine.RunFrame(0.016);

    int number = 100000;
    for (auto _ : state)
    {
        for (Text* text : texts)
            text->SetText(std::to_string(++number));
        Ui::Get().Prepare();
    }
    state.SetLabel("0.7 ms");
}
BENCHMARK(PrepareScreen)
    ->Name("elements on a canvas, a tenth of them changing texts")
    ->Arg(2000)
    ->Arg(4000)
    ->Unit(benchmark::kMillisecond);
}
