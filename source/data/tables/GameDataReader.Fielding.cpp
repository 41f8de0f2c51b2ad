#include "data/tables/GameDataReader.h"

#include "data/tables/FieldingTables.h"

const GameDataReader::KeeperAnimationLayout& GameDataReader::GetKeeperAnimationData(int cell) const
{
    return m_KeeperAnimationLayout.at(static_cast<std::size_t>(cell - 1));
}

const GameDataReader::FielderStaticGridAnimLayout& GameDataReader::GetFielderStaticGridAnimLayout(int cell) const
{
    return m_FielderStaticGridAnimLayout.at(static_cast<std::size_t>(cell - 1));
}

int GameDataReader::getFielderStaticGridLayoutCount() const
{
    return static_cast<int>(m_FielderStaticGridAnimLayout.size());
}

const GameDataReader::FielderAnimationData& GameDataReader::GetFielderAnimationData(FielderAnimation animation) const
{
    return m_FielderAnimationData.at(static_cast<std::size_t>(animation));
}

const GameDataReader::BowlerFieldingAnimationData&
GameDataReader::GetBowlerFieldingAnimationData(FielderAnimation animation) const
{
    return m_BowlerFieldingAnimationData.at(static_cast<std::size_t>(animation));
}
