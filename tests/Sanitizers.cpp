// With the sanitizers no library is unloaded: what the graphics driver keeps for ever would count as lost once it is gone.
#ifdef __SANITIZE_ADDRESS__
extern "C" int dlclose(void* /*library*/)
{
    return 0;
}
#endif
