#include "match/gameplay/MatchAccount.h"

namespace
{
MatchAccount::Finder s_FindAccount = nullptr;
}

MatchAccount* MatchAccount::Find()
{
    return s_FindAccount ? s_FindAccount() : nullptr;
}

bool MatchAccount::Install(Finder find)
{
    s_FindAccount = find;
    return true;
}
