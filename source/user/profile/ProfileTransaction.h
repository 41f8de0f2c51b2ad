#pragma once

// Makes several changes of the profile one save: while it lives, GameManager::SaveUserProfileData writes nothing, and the
// outermost one saves when it ends. So a price and its goods reach the disk together, or neither does.
class ProfileTransaction
{
public:
    ProfileTransaction() { ++s_Depth; }
    ~ProfileTransaction();

    ProfileTransaction(const ProfileTransaction&)            = delete;
    ProfileTransaction& operator=(const ProfileTransaction&) = delete;

    static bool GetIsOpen() { return s_Depth > 0; }

private:
    static inline int s_Depth = 0;
};
