#pragma once

#include "engine/drawing/ImageData.h"

#include <string>

// Pictures of one size in rows, as one file to look at.
class PictureSheet
{
public:
    explicit PictureSheet(int columns)
        : m_Columns(columns)
    {}

    int  GetRows() const { return (m_Count + m_Columns - 1) / m_Columns; }
    void Add(const ImageData& picture);

    // Into the current folder; the next picture begins a new sheet. A disk that takes nothing is reported.
    bool Write(const std::string& file);

private:
    int       m_Columns;
    int       m_Count = 0;
    ImageData m_Sheet;
};
