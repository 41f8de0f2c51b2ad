/*
 * Gives the enabled animators their turns, split by clock: actors advance in Step and are only
 * refreshed in Frame, while those in real time advance in Frame. Step, Frame and ShowActors differ
 * in the small function they pass to GiveTurns, which walks the list and drops the entries that
 * Remove has emptied. RegisterAssets stands apart: it connects two file endings to their parsers.
 */
#include "engine/animation/Animators.h"

#include "engine/Attempt.h"
#include "engine/Log.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipFile.h"
#include "engine/reflection/Json.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Canvas.h"

#include <algorithm>

namespace
{
std::shared_ptr<void> ParseClip(const Bytes& bytes, std::string_view path)
{
    std::optional<Clip> clip = ReadClip(bytes);
    if (!clip)
        Log::Error("Clip " + std::string(path) + " is damaged and left out.");
    return clip ? std::make_shared<Clip>(std::move(*clip)) : nullptr;
}
}

void Animators::RegisterAssets(Resources& resources)
{
    resources.Register<Clip>({ .ending = ".clip", .parse = &ParseClip, .finish = {} });

    const auto findClip        = [&resources](std::string_view path) { return resources.Load<Clip>(path); };
    // Even a file with mistakes yields a controller: the constructor adds its problems to those of
    // the JSON, and all are logged together.
    const auto parseController = [findClip](const Bytes& bytes, std::string_view path) {
        AnimatorFile file;
        TextProblems problems   = ReadJson(AsText(bytes), file);
        const auto   controller = std::make_shared<AnimatorController>(file, findClip, problems);
        if (!problems.empty())
            Log::Error(ToText(problems, path));
        return controller;
    };
    resources.Register<AnimatorController>({ .ending = ".animator", .parse = parseController, .finish = {} });
}

void Animators::Add(Animator& animator)
{
    // Decided once, here: an animator that is moved under a Canvas later keeps its clock until it
    // is added again.
    m_Entries.push_back({ &animator, animator.m_IsInRealTime || animator.GetGameObject().GetInParents<Canvas>() });
}

void Animators::Remove(Animator& animator)
{
    const auto found = std::ranges::find(m_Entries, &animator, &Entry::animator);
    // Only emptied, because GiveTurns may be walking the list by index. Its next call erases the
    // entry.
    if (found != m_Entries.end())
        found->animator = nullptr;
}

void Animators::GiveTurns(float seconds, Turn turn)
{
    std::erase_if(m_Entries, [](const Entry& entry) { return !entry.animator; });
    // Events may enable and disable animators.
    const std::size_t count = m_Entries.size();
    // The count is fixed, so animators added during a turn wait for the next call. The entry is
    // copied, because such an addition can move the list's memory.
    for (std::size_t i = 0; i < count; ++i)
        if (const Entry entry = m_Entries[i]; entry.animator)
            Attempt([&] { turn(entry, seconds); },
                    [&] { return "The turn of the animator of \"" + entry.animator->GetGameObject().GetName() + "\""; });
}

void Animators::Step(float seconds)
{
    GiveTurns(seconds, [](const Entry& entry, float stepSeconds) {
        if (!entry.isInRealTime)
            entry.animator->Advance(stepSeconds);
    });
}

void Animators::ShowActors()
{
    GiveTurns(0, [](const Entry& entry, float) {
        if (!entry.isInRealTime)
            entry.animator->Refresh();
    });
}

void Animators::Frame(float unscaledSeconds)
{
    GiveTurns(unscaledSeconds, [](const Entry& entry, float frameSeconds) {
        if (entry.isInRealTime)
            entry.animator->Advance(frameSeconds);
        else
            entry.animator->Refresh();
    });
}
