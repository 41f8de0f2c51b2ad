#pragma once

// Combines several changes of the profile into one save: while an object exists, GameManager::SaveUserProfileData does nothing,
// and the outermost one saves in its destructor. So a price and its goods are saved together, or neither of them.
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
