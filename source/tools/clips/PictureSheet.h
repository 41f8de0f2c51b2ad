#pragma once

#include "engine/drawing/ImageData.h"

#include <string>

// Combines pictures of the same size into one file, in rows.
class PictureSheet
{
public:
    explicit PictureSheet(int columns)
        : m_Columns(columns)
    {}

    int  GetRows() const { return (m_Count + m_Columns - 1) / m_Columns; }
    void Add(const ImageData& picture);

    // Writes the file into the current folder; the next picture starts a new sheet. Errors are logged.
    bool Write(const std::string& file);

private:
    int       m_Columns;
    int       m_Count = 0;
    ImageData m_Sheet;
};
