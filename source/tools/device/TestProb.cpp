#include "tools/device/TestProb.h"

#include "engine/reflection/Reflect.h"
#include "tools/menu/ReportPanel.h"

REFLECT(TestProb)
{
    METHOD(Next);
    METHOD(NextExceptLast);
    METHOD(NewOne);
}

namespace
{
const std::map<int, int> TrialWeights{ { 0, 30 }, { 2, 30 }, { 4, 30 }, { 5, 30 }, { 6, 30 }, { 7, 30 } };
}

void TestProb::OnStart()
{
    m_Probabilities.Set(TrialWeights);
}

void TestProb::Next()
{
    Take(m_Probabilities.GetNextIndex());
}

void TestProb::NextExceptLast()
{
    std::map<int, int> others = TrialWeights;
    others.erase(m_Last);
    m_Probabilities.Set(std::move(others));
    Next();
}

void TestProb::NewOne()
{
    Take(m_Probabilities.GetNextIndex(m_Last));
}

void TestProb::Take(int index)
{
    m_Last = index;
    ReportPanel::Write("out = " + std::to_string(m_Last));
}
