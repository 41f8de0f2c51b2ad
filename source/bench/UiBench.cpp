/*
 * Measures three costs of the user interface: preparing a full screen, scrolling a long list, and
 * finding the first control for the keys. Each benchmark builds its own small tree of objects
 * under a canvas, with an engine of 1920 by 1080, and times only the loop after that. Each runs at
 * two sizes, the second twice the first, so that growth out of step with the number of elements
 * shows.
 */
#include "engine/app/Engine.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/LongList.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"

#include <benchmark/benchmark.h>

namespace
{
// Layout, text shaping and collecting, without the GPU's work. A tenth of the elements are texts, and all texts change in every
// frame.
void PrepareScreen(benchmark::State& state)
{
    Engine             engine({ .width = 1920, .height = 1080 });
    GameObject&        canvas = GameObject::Create("Canvas");
    // Pointers to the texts alone, so that the timed loop needn't look for them. With 2000
    // elements, i % 10 picks 200 texts and leaves 1800 images.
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
    // One frame before the loop, so that the work of a new screen isn't counted in the first pass.
    engine.RunFrame(0.016);

    // Starts high so that texts keep six digits, and so a similar width, until the count reaches a
    // million.
    int number = 100000;
    for (auto _ : state)
    {
        // The number goes up for each text, so none is given the string it already has.
        for (Text* text : texts)
            text->SetText(std::to_string(++number));
        // Called directly instead of through RunFrame, which keeps the rest of the frame out of
        // the result.
        Ui::Get().Prepare();
    }
    state.SetLabel("0.7 ms");
}
BENCHMARK(PrepareScreen)
    ->Name("elements on a canvas, a tenth of them changing texts")
    ->Arg(2000)
    ->Arg(4000)
    ->Unit(benchmark::kMillisecond);

// A list that scrolls fast: only visible rows are filled.
void ScrollLongList(benchmark::State& state)
{
    Engine      engine({ .width = 1920, .height = 1080 });
    GameObject& canvas = GameObject::Create("Canvas");
    canvas.Add<Canvas>();
    GameObject& list = GameObject::Create("List", &canvas);
    // Ten rows of 88 fill the height of 880, so the rows in view stay about as many whether the
    // list has 500 or 1000.
    UiRect::Of(list).SetSize({ 800, 880 });
    GameObject& content = GameObject::Create("Content", &list);
    // The height begins at 0, as the number of rows isn't known to the content yet.
    UiRect::Of(content).SetSize({ 800, 0 });
    // Anchors and pivot at the top centre keep the top edge in place, so the content extends
    // downwards when its height grows.
    UiRect::Of(content).SetAnchors({ 0.5f, 1 }, { 0.5f, 1 });
    UiRect::Of(content).SetPivot({ 0.5f, 1 });
    // The one row that is built by hand. The function given to Show fills a row by its index and
    // relies on the Text that is added here.
    GameObject& row = GameObject::Create("Row", &content);
    UiRect::Of(row).SetAnchors({ 0.5f, 1 }, { 0.5f, 1 });
    UiRect::Of(row).SetSize({ 800, 88 });
    row.Add<Text>();
    ScrollView& view = list.Add<ScrollView>();
    // Comes before Show, so that the view already has its content when the list is filled.
    view.SetContent(&UiRect::Of(content));
    list.Add<LongList>().Show(static_cast<int>(state.range()),
                              [](GameObject& one, int index) { one.Get<Text>()->SetText(std::to_string(index)); });

    float place = 0;
    for (auto _ : state)
    {
        // A hundredth of the range in each frame. With 500 rows and no gaps, the content is 44,000
        // high and 43,120 of it can scroll, so a frame moves by about 431, or nearly five rows
        // that need new texts.
        place = std::fmod(place + 0.01f, 1.0f);
        view.SetPosition({ 0, place });
        engine.RunFrame(0.016);
    }
    state.SetLabel("0.5 ms");
}
BENCHMARK(ScrollLongList)->Name("rows of a list that is thrown, a frame")->Arg(500)->Arg(1000)->Unit(benchmark::kMillisecond);

// A screen with a list of buttons opens, and keys look for the first one.
void FindFirstControl(benchmark::State& state)
{
    Engine      engine({ .width = 1920, .height = 1080 });
    GameObject& canvas = GameObject::Create("Canvas");
    canvas.Add<Canvas>();
    GameObject& list = GameObject::Create("List", &canvas);
    // The rows are given no positions of their own; the column places them.
    list.Add<StackLayout>().SetDirection(StackLayout::Direction::Column);
    for (int i = 0; i < state.range(); ++i)
    {
        GameObject& row = GameObject::Create("Row", &list);
        UiRect::Of(row).SetSize({ 800, 88 });
        row.Add<Image>();
        row.Add<Button>();
    }
    // Lays out the column once before the search, so that the rows have their places and layout
    // isn't timed.
    engine.RunFrame(0.016);

    Focus& focus = Ui::Get().focus;
    for (auto _ : state)
    {
        // Takes away the focus that the last pass found. Without it, later passes would begin from
        // a button instead of looking for the first one.
        focus.SetAlone(nullptr);
        focus.Begin();
        focus.RunKeys();
    }
    // Checks the last pass: a search that finds nothing might be quick, and its time would mean
    // little.
    if (!focus.Get())
        state.SkipWithError("No button was found.");
    state.SetLabel("0.5 ms");
}
BENCHMARK(FindFirstControl)
    ->Name("buttons of a list, from which keys begin")
    ->Arg(400)
    ->Arg(800)
    ->Unit(benchmark::kMillisecond);
}
