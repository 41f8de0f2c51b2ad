#pragma once

#include "protocol/Value.h"

#include <string>

// An event's content for the log, with names in place of its short keys: "{M_ID=5, PARAM_1=7}". Pings are left out.
std::string PayloadToText(const Protocol::Table& payload);
