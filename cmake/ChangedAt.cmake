# Writes FILE with the time of the last change to SOURCE, as git knows it; 0 if it can't tell. An equal file stays as it is.
cmake_minimum_required(VERSION 3.25)
execute_process(COMMAND git -C ${SOURCE} log -1 --format=%ct -- .
    OUTPUT_VARIABLE seconds OUTPUT_STRIP_TRAILING_WHITESPACE ERROR_QUIET)
if(NOT seconds MATCHES "^[0-9]+$")
    set(seconds "$Format:%ct$")  # in a downloaded archive, git has written the commit's time here
endif()
if(NOT seconds MATCHES "^[0-9]+$")
    set(seconds 0)
endif()
math(EXPR minutes "${seconds} / 60")
file(CONFIGURE OUTPUT ${FILE} CONTENT "#include \"protocol/RoomMessage.h\"

std::int32_t Protocol::GetChangedAt()
{
    return @minutes@;
}
" @ONLY)
