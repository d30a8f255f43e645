/* A host in another language. All that it knows of the library is the names, as any loader finds them. */
#include <stdbool.h>
#include <stdint.h>
#include <stdio.h>
#include <string.h>

typedef void (*Callback)(unsigned long length, unsigned long id, void* record);

// These are written out by hand, and C names carry no types for the linker to compare. Whoever
// changes a signature in the library has to change it here too.
const void* InitCallBackFunc(Callback callback);
long OnZelSDKMessage(unsigned long length, const void* record);
long UpdateFrame(void);
long UpdateTimer(void);
long SetJavaVm(void* vm);
void SetJavaVMForPlatform(void* vm);
void* GetTamboHallInstance(void);
void ReleaseTamboHall(void);
void* GetTimerManager(void);
void* GetInviteData(void);

extern void* gJavaVM;
uint32_t StartAndroidTimer(uint32_t milliseconds);
void KillAndroidTimer(uint32_t id);
int32_t getAndroidScreenWidth(void);
int32_t GetApnTypeFromJava(void);
int32_t GetCarrierFromJava(void);
void RequestCancelPingRoute(void);
void* GetSystemFactoryInstance(void);
void GetDeviceIMEIJni(char* buffer, unsigned long size);
const char* GetRootPathJni(void);
const char* GetPackageNameJni(void);
int GetNetWorkTypeJni(void);
bool IsSupportVibrateJni(void);

void* CreateXMLParser(void);
void ReleaseXMLParser(void** xml);
const char* GetTagName(const void* xml, int length);
const char* GetAttrib(const void* xml, const char* name, int length);
int CreateResManager(void** texts);
void ReleaseResManager(void** texts);
void* GetConfigParserInstance(void);
void Md5HashBuffer(uint8_t* digest, const void* bytes, int length);
bool GetFileHash(const char* path, uint8_t* digest);

// `faults` is also the exit status of the program, so 0 means that everything held.
static int answers = 0, faults = 0;

// A call counts only if its length, id and record are all there.
static void hear(unsigned long length, unsigned long id, void* record) {
    answers += length > 0 && id != 0 && record != NULL;
}

// Goes on after a fault, so that one run tells of all of them.
static void expect(int holds, const char* what) {
    if (holds) return;
    printf("not so: %s\n", what);
    ++faults;
}

// Every service of the phone has an answer before the phone is there.
static void askThePhone(void) {
    char identifier[5] = "";
    SetJavaVMForPlatform(NULL);
    expect(gJavaVM == NULL, "there is no phone yet");
    expect(StartAndroidTimer(10) == 0, "so no timer starts");
    KillAndroidTimer(1);
    RequestCancelPingRoute();
    expect(getAndroidScreenWidth() == 0 && !IsSupportVibrateJni(), "nothing is known of the device");
    expect(GetApnTypeFromJava() == 5 && GetCarrierFromJava() == 0 && GetNetWorkTypeJni() == 6, "nor of the network");
    expect(GetRootPathJni() == NULL && GetPackageNameJni() == NULL, "nor of the app");
    // Four characters and the closing zero fill the five bytes exactly.
    GetDeviceIMEIJni(identifier, sizeof identifier);
    expect(strcmp(identifier, "0000") == 0, "a text is cut to its buffer");
    expect(GetSystemFactoryInstance() != NULL, "the device's services have their factory");
}

static void readFiles(void) {
    void *xml = CreateXMLParser(), *texts = NULL;
    expect(xml != NULL && *GetTagName(xml, 9) == 0, "a reader of files stands nowhere at first");
    expect(*GetAttrib(xml, NULL, 9) == 0 && *GetTagName(NULL, 9) == 0, "what is nowhere has an empty text");
    ReleaseXMLParser(&xml);
    // The first release has set the pointer to NULL, so the second one gets the address of a NULL
    // and has to bear it.
    ReleaseXMLParser(&xml);
    expect(CreateResManager(&texts) == 1 && texts != NULL, "texts have their reader");
    ReleaseResManager(&texts);
    expect(xml == NULL && texts == NULL, "readers are forgotten when they are released");
    expect(GetConfigParserInstance() == GetConfigParserInstance(), "settings have one reader for all");
}

static void tellFilesApart(void) {
    uint8_t none[16], missing[16] = {1};
    Md5HashBuffer(none, "", 0);
    expect(none[0] == 0xD4 && none[15] == 0x7E, "a text has its digest");
    // /dev/null reads as a file without content, so it must give the digest of zero bytes from
    // above.
    expect(GetFileHash("/dev/null", missing) && memcmp(missing, none, sizeof none) == 0,
           "and a file the same");
    // The array still holds the digest of the line before, which starts with 0xD4. A zero there
    // shows that the failing call has written to it.
    expect(!GetFileHash("/none", missing) && missing[0] == 0, "one that isn't there has zeros");
}

int main(void) {
    const int loginInfo = 15;
    const char none[44] = {0};

    // These three run before `SetJavaVm` and before any hall, as they check what holds without
    // either.
    askThePhone();
    readFiles();
    tellFilesApart();
    SetJavaVm(NULL);
    // This has to come before `GetTamboHallInstance`, which starts the hall and with it the
    // timers.
    expect(GetTimerManager() == NULL, "time stands still before there is a hall");
    expect(InitCallBackFunc(hear) != NULL, "the library answers");
    expect(GetTamboHallInstance() != NULL, "a hall starts when somebody asks for it");
    expect(GetTimerManager() != NULL, "and has its time");
    // Only the first 44 bytes of the record are compared.
    expect(memcmp(GetInviteData(), none, sizeof none) == 0, "nobody has invited the player");
    UpdateFrame();
    UpdateTimer();
    // The message is nothing but its number, so its length is that of an int.
    OnZelSDKMessage(sizeof loginInfo, &loginInfo);
    // Exactly one: the start of the hall, the frame and the timer before it must not have sent a
    // full record of their own.
    expect(answers == 1, "it tells who is logged in");

    ReleaseTamboHall();
    // Releasing what is already gone must do nothing.
    ReleaseTamboHall();
    expect(GetTimerManager() == NULL, "it ends when it is released");
    // Without a hall a frame has nothing to move, but the call must still return.
    UpdateFrame();
    expect(GetTamboHallInstance() != NULL, "the next one starts");
    InitCallBackFunc(NULL);
    return faults;
}
