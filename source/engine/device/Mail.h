#pragma once

#include <string_view>

// Opens the player's mail program with a draft. False, with a message in the log, if there is none.
bool WriteMail(std::string_view mailbox, std::string_view subject, std::string_view body);
