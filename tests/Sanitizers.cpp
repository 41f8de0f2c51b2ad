// With sanitizers, no library is unloaded: otherwise memory that the graphics driver keeps would be reported as a leak.
#if __has_feature(address_sanitizer)
extern "C" int dlclose(void* /*library*/)
{
    return 0;
}
#endif
