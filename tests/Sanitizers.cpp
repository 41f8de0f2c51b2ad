// With sanitizers, no library is unloaded: otherwise memory that the graphics driver keeps would be reported as a leak.
#ifdef __SANITIZE_ADDRESS__
extern "C" int dlclose(void* /*library*/)
{
    return 0;
}
#endif
