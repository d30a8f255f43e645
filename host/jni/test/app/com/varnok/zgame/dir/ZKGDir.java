package com.varnok.zgame.dir;

public final class ZKGDir {
    private static native void setAppPath(String path);

    private static native void notifySDState(boolean ready);

    public static void start() {
        setAppPath("/phone/应用/");
        notifySDState(true);
    }
}
