#include "presentation/scoreboard/OverBalls.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "presentation/scoreboard/ScoreTexts.h"

REFLECT(OverBalls)
{
    FIELD(m_Balls);
}

namespace
{
struct BallLook
{
    const char* look;
    Color       ball;
    Color       words;
};
constexpr Color    White{ 1, 1, 1, 1 };
constexpr BallLook ToCome{ "BallEmpty", White, White };
constexpr BallLook Ordinary{ "Ball", { 0, 0, 0, 0.42f }, White };
constexpr BallLook Boundary{ "Ball", { 1, 0.773f, 0.239f, 1 }, { 0, 0, 0, 1 } };
constexpr BallLook Wicket{ "Ball", White, { 0.702f, 0.149f, 0.11f, 1 } };

const BallLook& GetLook(const std::string& mark)
{
    if (mark.empty())
        return ToCome;
    if (mark == "4" || mark == "6")
        return Boundary;
    return mark.back() == 'W' ? Wicket : Ordinary;
}
}

void OverBalls::Show(const MatchInfo& match)
{
    const std::vector<std::string> marks = GetMarksOfOver(match, m_Balls.size());
    for (std::size_t i = 0; i < m_Balls.size(); ++i)
    {
        Image* ball = m_Balls[i].Get();
        if (!ball)
            continue;
        ball->GetGameObject().SetActive(i < marks.size());
        if (i >= marks.size())
            continue;
        const BallLook& look = GetLook(marks[i]);
        ball->SetLook(look.look);
        ball->SetColor(look.ball);
        if (Text* mark = ball->GetGameObject().GetBelow<Text>(true))
        {
            mark->SetText(marks[i]);
            mark->SetColor(look.words);
        }
    }
}
