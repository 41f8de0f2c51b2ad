/*
 * Holds up the match at a stage while its steps run one after another. Add keeps the entries
 * sorted by order, so Run only has to filter them. A step whose owner is gone is skipped, or no
 * longer waited for.
 */
#include "match/gameplay/Stages.h"

#include <algorithm>

Routine WaitFor(Resume resume, Handle<Object> owner)
{
    while (!resume.GetIsCalled() && owner)
        co_await NextPass();
}

void Stages::Add(Stage stage, Object& owner, Step step, int order)
{
    m_Entries.insert(std::ranges::upper_bound(m_Entries, order, {}, &Entry::order), { stage, order, &owner, std::move(step) });
}

Routine Stages::Run(Stage stage)
{
    // Works on a copy, because a step may add further steps.
    std::vector<Entry> steps;
    std::ranges::copy_if(m_Entries, std::back_inserter(steps), [stage](const Entry& entry) { return entry.stage == stage; });
    for (const Entry& entry : steps)
    {
        if (!entry.owner)
            continue;
        // Each step gets its own flag, so a late call from an earlier step can't release this one.
        const Resume resume;
        entry.step(resume);
        co_await WaitFor(resume, entry.owner);
    }
}
