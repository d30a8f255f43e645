package com.zankgame.SorvSDK;

import com.varnok.zgame.dir.ZKGDir;

public final class SorvHelper {
    private static native void nativeInit();

    public static void start(String library) {
        System.load(library);
        nativeInit();
        ZKGDir.start();
    }

    static long GetCurrentTime() {
        return System.currentTimeMillis();
    }

    static String GetSaveFilePath() {
        return "/phone/files";
    }

    static String GetRootPath() {
        return "/phone";
    }

    static String GetGameVersion() {
        return "1.46.2.0";
    }

    static String GetDeviceName() {
        return "军棋 \u00e9 \ud83d\ude00";
    }

    static int GetScreenWidth() {
        return 1920;
    }

    static int GetScreenHeight() {
        throw new IllegalStateException("no window yet");
    }

    static boolean IsSupportVibrate() {
        return true;
    }

    static byte[] GetMd5Pwd() {
        return new byte[] {1, 0, -1};
    }

    static String GetHallChid() {
        return null;
    }
}
