# Every module, with the modules and libraries it may use. Dependencies point upwards in this list, but for those of
# tests. The build ends where a file includes anything else (Includes.py).
find_package(PkgConfig REQUIRED)
find_package(ZLIB REQUIRED)
find_package(BZip2 REQUIRED)
find_package(CURL REQUIRED)
find_package(OpenSSL REQUIRED)
pkg_check_modules(TINYXML REQUIRED IMPORTED_TARGET tinyxml)
pkg_check_modules(JSONCPP REQUIRED IMPORTED_TARGET jsoncpp)
pkg_check_modules(SQLITE REQUIRED IMPORTED_TARGET sqlite3)
pkg_check_modules(SDL2 REQUIRED IMPORTED_TARGET sdl2 SDL2_image SDL2_ttf SDL2_mixer)

# --- Below everything: the time, whole files and UTF-8, records that travel, the phone, the web
module(clocks)
module(base TEST_USES hall/platform/files)
module(messages USES base)
module(host USES base LIBS BZip2::BZip2 TEST_USES hall/platform/device hall/platform/files)
module(web LIBS CURL::libcurl TEST_USES hall/platform/net TEST_LIBS ZLIB::ZLIB)

# --- The hall: its platform, then links and login, then community and rooms
module(hall/log USES base clocks)
module(hall/platform/text USES base TEST_USES hall/platform/files)
module(hall/platform/crypto LIBS OpenSSL::Crypto ZLIB::ZLIB TEST_USES hall/platform/files)
module(hall/platform/files USES hall/platform/crypto hall/platform/text LIBS PkgConfig::TINYXML)
module(hall/platform/adapters USES base host)
module(hall/platform/device USES base clocks hall/log hall/platform/adapters host TEST_USES hall/platform/files)
module(hall/platform/threads)
module(hall/platform/pool)
module(hall/platform/time USES clocks hall/platform/adapters)
module(hall/platform/storage USES hall/platform/adapters)
module(hall/platform/net USES base hall/log hall/platform/threads web LIBS CURL::libcurl)
module(hall/platform/system USES hall/platform/device hall/platform/storage hall/platform/net hall/platform/text
  hall/platform/time)
module(hall/platform/compress LIBS ZLIB::ZLIB)
module(hall/logger USES hall/log hall/platform/device hall/platform/files hall/platform/net hall/platform/storage
  hall/platform/system hall/platform/threads hall/platform/time LIBS ZLIB::ZLIB TEST_USES localserver/testing)
module(hall/monitor USES hall/log hall/platform/device hall/platform/time host)
module(hall/web USES hall/log web LIBS PkgConfig::JSONCPP TEST_USES hall/platform/net)
module(hall/stats USES hall/platform/device hall/platform/text TEST_USES hall/platform/files)
module(hall/core USES hall/log hall/logger hall/monitor hall/stats hall/web hall/platform/crypto hall/platform/device
  hall/platform/net hall/platform/text hall/platform/files messages)
module(hall/protocol USES hall/core hall/platform/crypto hall/platform/text messages TEST_USES localserver/testing)
module(hall/logger/network USES hall/protocol TEST_USES localserver/testing)
module(hall/stats/reports USES hall/protocol hall/stats TEST_USES localserver/testing)
module(hall/community USES hall/protocol hall/stats hall/platform/compress TEST_USES localserver/testing)
module(hall/room USES hall/protocol TEST_USES localserver/testing)
module(hall/player USES hall/community TEST_USES localserver/testing)
module(hall/appointments USES hall/community hall/room TEST_USES localserver/testing)
module(hall/game USES hall/appointments hall/player TEST_USES localserver/testing)
module(hall/entry USES hall/community hall/room hall/game hall/player hall/stats/reports TEST_USES localserver/testing)

# --- The engine, and the messaging services
module(engine/base USES base)
module(engine/loop USES engine/base)
module(engine/assets USES base engine/base)
module(engine/draw USES engine/base engine/assets LIBS PkgConfig::SDL2 ZLIB::ZLIB)
module(engine/media USES engine/loop engine/assets web LIBS PkgConfig::SDL2)
module(engine/scene USES engine/loop engine/assets engine/draw)
module(engine/ui USES engine/scene engine/media)
module(engine/window USES engine/scene engine/media LIBS PkgConfig::SDL2)
module(sdk USES engine/base engine/assets engine/media)

# --- The game's ground
module(game/shared USES engine/base)
module(game/log USES hall/log)
module(game/config USES game/log game/shared engine/assets hall/platform/storage)
module(game/settings USES game/log game/shared engine/assets)
module(game/text USES game/shared engine/assets hall/log hall/platform/text)
module(game/device USES engine/assets engine/loop engine/media hall/platform/device host)
module(game/notices USES engine/loop)
module(game/playing)
module(game/sound USES game/playing game/settings engine/media)

# --- The board: rules, what they need to travel and to be seen
module(game/board/model USES game/shared)
module(game/board/messages USES game/board/model game/log game/notices)
module(game/board/referee USES game/board/messages)
module(game/board/tables USES game/config)
module(game/board/result USES game/board/messages game/board/tables)
module(game/board/view USES game/board/model game/notices game/sound game/text engine/ui)
module(game/board/motion USES game/board/view)
module(game/board/watch USES game/board/motion game/board/messages game/board/referee
  TEST_USES game/shell/screens)

# --- The flip variant's board and rules
module(game/flip/board)

# --- The shell: what all screens stand on
module(game/shell/models USES engine/loop game/config)
module(game/shell/widgets USES engine/ui game/sound game/shell/models)
module(game/shell/screens USES game/notices game/shell/models game/shell/widgets game/text)
module(game/shell/web USES engine/loop game/log hall/web)

# --- Between game and servers
module(game/settings/player USES game/board/model game/board/tables game/text messages)
module(game/flip/messages USES game/flip/board game/board/result game/settings/player game/sound)
module(game/flip/view USES game/flip/messages game/board/motion game/shell/screens)
module(game/bridge USES game/device game/shell/screens game/shell/web game/settings/player hall/entry sdk
  hall/logger/network TEST_USES game/bridge/testing)
module(game/bridge/testing USES game/bridge localserver/testing)
module(game/models USES game/bridge game/device game/board/result game/flip/messages TEST_USES game/bridge/testing
  TEST_PARTS 2)

# --- Screens
module(game/screens/common USES game/models)
module(game/screens/login USES game/screens/common)
module(game/screens/broadcasts USES game/screens/common)
module(game/screens/home USES game/screens/broadcasts)
module(game/screens/tasks USES game/screens/home)
module(game/screens/rooms USES game/screens/common)
module(game/screens/matching USES game/screens/common)
module(game/screens/chat USES game/screens/common)
module(game/screens/result USES game/screens/common)
module(game/screens/friends USES game/screens/common)
module(game/screens/ranks USES game/screens/common)
module(game/screens/items USES game/screens/common TEST_USES game/bridge/testing)
module(game/screens/profile USES game/screens/common TEST_USES game/bridge/testing)
module(game/screens/formations USES game/models game/board/view TEST_USES game/bridge/testing)
module(game/screens/vip USES game/screens/common TEST_USES game/launch game/bridge/testing)
module(game/screens/mail USES game/screens/common TEST_USES game/bridge/testing)
module(game/screens/replays USES game/screens/common game/board/motion TEST_USES game/board/referee)
module(game/screens/notices USES game/screens/common game/models)
module(game/screens/log USES game/shell/screens)
module(game/screens/settings USES game/screens/common game/device TEST_USES game/bridge/testing)

module(game/screens/match USES game/screens/rooms)
module(game/flip/rooms USES game/screens/rooms)
module(game/screens/bag USES game/screens/common)
module(game/screens/rewards USES game/screens/common TEST_USES game/launch game/bridge/testing)
module(game/screens/store USES game/screens/bag TEST_USES game/launch game/bridge/testing)

module(game/update USES game/screens/common game/device TEST_USES game/bridge/testing)
module(game/screens/activities USES game/screens/common game/screens/notices game/screens/vip TEST_USES game/launch
  game/bridge/testing)

# --- The table: what happens there, and how it looks
module(game/table/zoom USES game/board/view game/shell/widgets)
module(game/table USES game/screens/chat game/board/motion game/table/zoom
  TEST_USES game/board/referee game/bridge/testing)
module(game/table/view USES game/table game/screens/common game/device)
module(game/flip/table USES game/flip/view game/table/view TEST_USES localserver/testing)
module(game/flip/tutorial USES game/flip/table TEST_USES localserver/testing)
module(game/screens/share USES game/screens/result game/flip/table)

module(game/tutorial USES game/table)

# --- Above them all: from launch to login to home
module(game/launch USES
  game/screens/formations
  game/screens/friends
  game/screens/home
  game/screens/items
  game/screens/login
  game/screens/rooms
  game/screens/match
  game/screens/matching
  game/screens/chat
  game/screens/result
  game/screens/share
  game/screens/tasks
  game/screens/profile
  game/screens/ranks
  game/screens/notices
  game/screens/mail
  game/screens/replays
  game/screens/log
  game/screens/settings
  game/screens/vip
  game/flip/rooms
  game/flip/table
  game/flip/tutorial
  game/screens/rewards
  game/screens/store
  game/screens/activities
  game/table
  game/table/view
  game/flip/view
  game/tutorial
  game/update
  TEST_USES game/bridge/testing TEST_PARTS 5)

# --- Programs
module(localserver USES hall/protocol hall/platform/compress hall/logger messages game/board/referee game/flip/board LIBS OpenSSL::SSL PkgConfig::JSONCPP PkgConfig::SQLITE ZLIB::ZLIB
  TEST_USES localserver/testing)
module(localserver/testing USES localserver hall/community)
module(localserver/play USES localserver/testing game/bridge game/board/messages TEST_PARTS 6)
module(app USES game/board/watch game/launch engine/window TEST_USES localserver/testing)
module(app/studio USES app clocks localserver)
