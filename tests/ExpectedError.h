#pragma once

#include "engine/ErrorWatch.h"

#include <source_location>

// Every logged error fails the test that is running. A test that provokes one says so first:
//
//     const ExpectedError error("is damaged");
//
// While it lives, errors that contain the words are accepted; if none has come by its end, the test fails. For an error that
// may or may not come, use a plain ErrorFilter.
class ExpectedError : public ErrorFilter
{
public:
    explicit ExpectedError(std::string words, std::source_location place = std::source_location::current());
    ~ExpectedError();

private:
    std::source_location m_Place;
};
