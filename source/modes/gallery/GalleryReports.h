#pragma once

struct MuseumItem;

// The analytics events of the gallery.
void ReportGalleryEntered();
void ReportExhibitSeen(int exhibit, const MuseumItem& item, bool isLocked);
void ReportExhibitClaimed(int exhibit, const MuseumItem& item);
// For the tour of a new visitor; the home screen has sent its first step. `seconds` is the time since the step before.
void ReportTourStep(int step, double seconds);
