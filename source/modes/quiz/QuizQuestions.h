#pragma once

#include <string>

// A row of Data/Quiz/QuizSheet1.json.
struct QuizQuestion
{
    std::string Question;
    std::string Option1, Option2, Option3, Option4;
    std::string Answer;  // "1" to "4"
    std::string Group;   // "1" easy, "2" medium, others hard
    std::string Info;    // a fact; "NA" for none
    std::string SerialNumber;
};
