package com.varnok.kwpt.PembaZIVO;

public final class Downloader {
    private native int restoreApk(String oldApk, String newApk, String difference);

    public static int restore(String oldApk, String newApk, String difference) {
        return new Downloader().restoreApk(oldApk, newApk, difference);
    }
}
