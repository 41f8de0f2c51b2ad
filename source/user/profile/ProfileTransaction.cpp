/*
 * The depth falls before the save, because SaveUserProfileData does nothing while a transaction is
 * open.
 */
#include "user/profile/ProfileTransaction.h"

#include "user/manager/GameManager.h"

ProfileTransaction::~ProfileTransaction()
{
    if (--s_Depth == 0 && GameManager::Instance())
        GameManager::Instance()->SaveUserProfileData();
}
