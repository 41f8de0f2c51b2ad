/*
 * Turns logged errors into test failures, through a watch that exists as long as the test program.
 * An expected error that never came is reported at the line that declared it.
 */
#include "tests/ExpectedError.h"

#include <gtest/gtest.h>

namespace
{
const ErrorWatch s_FailOnErrors([](std::string_view message) {
    ADD_FAILURE() << "Unexpected error in the log (see tests/ExpectedError.h): " << message;
});
}

ExpectedError::ExpectedError(std::string words, std::source_location place)
    : ErrorFilter(std::move(words))
    , m_Place(place)
{}

ExpectedError::~ExpectedError()
{
    if (GetCount() == 0)
        ADD_FAILURE_AT(m_Place.file_name(), static_cast<int>(m_Place.line()))
            << "No error with \"" << GetWords() << "\" was logged.";
}
