# The rooms of the house, from the ground up. A folder may use those named before it; tests/house checks the includes.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(OpenSSL REQUIRED)
find_package(pugixml REQUIRED)
find_package(CURL REQUIRED)
pkg_check_modules(Drawing REQUIRED IMPORTED_TARGET sdl2 epoxy libpng libturbojpeg)
pkg_check_modules(Sound REQUIRED IMPORTED_TARGET sdl2 vorbisfile vorbisenc vorbis ogg)

house_library(core DEPENDS Threads::Threads OpenSSL::Crypto)
house_library(services DEPENDS core)
house_library(engine DEPENDS core pugixml::pugixml CURL::libcurl PkgConfig::Drawing PkgConfig::Sound)
house_library(foundation DEPENDS engine)
house_library(online DEPENDS engine services)
