/*
 * Names the columns of a quiz row for the reflection; all are plain text.
 */
#include "modes/quiz/QuizQuestions.h"

#include "engine/reflection/Reflect.h"

REFLECT(QuizQuestion)
{
    FIELD(Question);
    FIELD(Option1);
    FIELD(Option2);
    FIELD(Option3);
    FIELD(Option4);
    FIELD(Answer);
    FIELD(Group);
    FIELD(Info);
    FIELD(SerialNumber);
}
