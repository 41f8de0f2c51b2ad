#include "tools/clips/PictureSheet.h"

#include "engine/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Pictures.h"

#include <algorithm>

void PictureSheet::Add(const ImageData& picture)
{
    const int column = m_Count % m_Columns, row = m_Count / m_Columns;
    ++m_Count;
    if (column == 0)
    {
        ImageData taller(picture.width * m_Columns, picture.height * GetRows());
        std::ranges::copy(m_Sheet.pixels, taller.pixels.begin());
        m_Sheet = std::move(taller);
    }
    for (int y = 0; y < picture.height; ++y)
        std::copy_n(picture.At(0, y), static_cast<std::size_t>(picture.width) * 4,
                    m_Sheet.At(column * picture.width, row * picture.height + y));
}

bool PictureSheet::Write(const std::string& file)
{
    const bool isWritten = WriteFile(file, WritePng(m_Sheet));
    if (isWritten)
        Log::Info("Wrote " + file + ".");
    m_Sheet = {};
    m_Count = 0;
    return isWritten;
}
