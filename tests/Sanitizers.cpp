// The graphics driver keeps a little memory for ever. It is unloaded before leaks are counted, so it has no name by then.
extern "C" const char* __lsan_default_suppressions()  // NOLINT: the sanitizer asks for this name
{
    return "leak:<unknown module>";
}
