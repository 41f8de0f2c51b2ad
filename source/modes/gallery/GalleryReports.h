#pragma once

struct MuseumItem;

// What analytics hear of the gallery.
void ReportGalleryEntered();
void ReportExhibitSeen(int exhibit, const MuseumItem& item, bool isLocked);
void ReportExhibitClaimed(int exhibit, const MuseumItem& item);
// Of the first tour; the home screen has sent the first step. Seconds since the one before.
void ReportTourStep(int step, double seconds);
