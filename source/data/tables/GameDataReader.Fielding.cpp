/*
 * Gives access to the fielding tables by position, without a search, so the order of their rows
 * matters. Grid cells count from 1 and animations from 0.
 */
#include "data/tables/GameDataReader.h"

#include "data/tables/FieldingTables.h"

const KeeperAnimationLayout& GameDataReader::GetKeeperAnimationData(int cell) const
{
    // Cell 1 is row 0. Cell 0 would turn into a huge index, at which at throws, as it does past
    // the last row.
    return m_KeeperAnimationLayout.at(static_cast<std::size_t>(cell - 1));
}

const FielderStaticGridAnimLayout& GameDataReader::GetFielderStaticGridAnimLayout(int cell) const
{
    return m_FielderStaticGridAnimLayout.at(static_cast<std::size_t>(cell - 1));
}

int GameDataReader::getFielderStaticGridLayoutCount() const
{
    return static_cast<int>(m_FielderStaticGridAnimLayout.size());
}

const FielderAnimationData& GameDataReader::GetFielderAnimationData(FielderAnimation animation) const
{
    return m_FielderAnimationData.at(static_cast<std::size_t>(animation));
}

const FielderAnimationData& GameDataReader::GetBowlerFieldingAnimationData(FielderAnimation animation) const
{
    return m_BowlerFieldingAnimationData.at(static_cast<std::size_t>(animation));
}
